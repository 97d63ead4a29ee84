import { PerspectiveCamera, Scene, WebGLRenderer } from "three"
import { FIELD_OF_VIEW, type StageSceneContent } from "./StageSceneContent"

export type StageRenderer = ReturnType<typeof createStageRenderer>

const MAX_PIXEL_RATIO = 2
/** After a pause the room goes on from where it stood. */
const LONGEST_STEP_S = 0.1

/** Draws into the element while the room spins, and otherwise only when asked. */
export function createStageRenderer(element: HTMLElement) {
  const webgl = new WebGLRenderer({ antialias: true, alpha: true, powerPreference: "low-power" })
  webgl.setPixelRatio(Math.min(window.devicePixelRatio, MAX_PIXEL_RATIO))
  webgl.domElement.style.display = "block"
  element.append(webgl.domElement)
  const scene = new Scene()
  const camera = new PerspectiveCamera(FIELD_OF_VIEW)
  let content: StageSceneContent | null = null
  let spinning = false
  let yaw = 0
  let frame = 0
  let drawnAt = 0

  function draw(now: number) {
    frame = 0
    const seconds = spinning ? Math.min((now - drawnAt) / 1000, LONGEST_STEP_S) : 0
    drawnAt = now
    content?.advance(seconds, yaw, camera)
    webgl.render(scene, camera)
    if (spinning) requestFrame()
  }
  function requestFrame() {
    frame ||= requestAnimationFrame(draw)
  }

  const resizing = new ResizeObserver(() => {
    const { clientWidth, clientHeight } = element
    if (!clientWidth || !clientHeight) return
    webgl.setSize(clientWidth, clientHeight)
    camera.aspect = clientWidth / clientHeight
    // The room is framed for the height: a narrow stage shows it smaller, or cuts its sides.
    camera.zoom = Math.min(1, camera.aspect)
    camera.updateProjectionMatrix()
    requestFrame()
  })
  resizing.observe(element)
  webgl.domElement.addEventListener("webglcontextrestored", requestFrame)

  return {
    requestFrame,
    show(next: StageSceneContent) {
      content = next
      scene.add(next.group)
      next.placeCamera(camera)
      requestFrame()
    },
    turnBy(radians: number) {
      yaw += radians
      requestFrame()
    },
    setSpinning(on: boolean) {
      spinning = on
      if (on) requestFrame()
    },
    dispose() {
      cancelAnimationFrame(frame)
      // Not 0: whatever is still asked for must not start another frame.
      frame = -1
      resizing.disconnect()
      webgl.dispose()
      webgl.forceContextLoss()
      webgl.domElement.remove()
    },
  }
}
