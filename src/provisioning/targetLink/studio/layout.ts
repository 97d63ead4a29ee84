/*
 * Draws the studio presentation for each frame: it picks the picture that fits the view, switches
 * effects and controls on or off, and places them over the art. The choice of picture and effects
 * comes from the model, and this code only applies it to the elements. Classes and operability are
 * set on every render, while positions are worked out again only when something they depend on has
 * changed. After `resize` the next render places everything anew.
 */
import type { ProgressChannels } from "../model/motor"
import {
  type Box,
  chooseStudioScene,
  familyOf,
  placeArt,
  type Rect,
  ringAround,
  STUDIO_ART_BOXES,
  type StudioEffects,
  type StudioPicture,
  studioEffects,
} from "../model/studioScene"
import type { SceneView } from "../model/view"
import { part, setOperable } from "../scene/elements"

export function createStudioLayout(shell: HTMLElement) {
  const frame = part(shell, "product-frame")
  const layers = [...shell.querySelectorAll<HTMLElement>(".layer")]
  const device = part<HTMLButtonElement>(shell, "device")
  // Kept between frames because the previous picture is an input to choosing the next one.
  let picture: StudioPicture = "box"
  let placedKey = ""

  function showPicture() {
    for (const layer of layers) {
      const name = layer.dataset.picture as StudioPicture
      layer.classList.toggle("active", name === picture)
      // Layers of the active picture's family are marked as well, the active one included.
      layer.classList.toggle("near", familyOf(name) === familyOf(picture))
    }
  }

  return {
    render(view: SceneView, progress: ProgressChannels) {
      picture = chooseStudioScene(view, progress, picture)
      showPicture()
      const effects = studioEffects(view, picture)
      const { waves, rise, ripples, error } = effects
      part(shell, "waves").classList.toggle("on", waves !== null)
      part(shell, "rise").classList.toggle("on", rise)
      part(shell, "ripples").classList.toggle("on", ripples !== null)
      part(shell, "error-ring").classList.toggle("on", error !== null)

      const entry = ripples === "entry"
      part(shell, "studio-bar").classList.toggle("on", entry)
      setOperable(part(shell, "studio-bar"), entry)
      // Only inert is switched here. setOperable would also remove the aria-hidden that keeps
      // these zones from screen readers, where the bar stands in for them.
      part(shell, "qr-actions").inert = !entry
      const selectable = ripples === "device"
      device.classList.toggle("is-selectable", selectable)
      // The device is a button at all times, so outside the selecting step it is disabled and
      // taken from the tab order.
      device.disabled = !selectable
      device.tabIndex = selectable ? 0 : -1
      setOperable(device, selectable)

      const size = { width: frame.clientWidth, height: frame.clientHeight }
      // Whatever decides a position has to be in this key. `rise` is left out because its place
      // follows from the picture and the size alone.
      const key = JSON.stringify([picture, size, waves, error, ripples])
      if (key === placedKey) return
      placedKey = key
      placeParts(shell, picture, effects, size)
    },
    resize() {
      placedKey = ""
    },
  }
}

/**
 * The box is in pixels, already converted from the art's own measures.
 */
function moveTo(element: Element | null | undefined, { left, top, width, height }: Box) {
  Object.assign((element as HTMLElement).style, {
    left: `${left}px`,
    top: `${top}px`,
    width: `${width}px`,
    height: `${height}px`,
  })
}

function placeParts(
  shell: HTMLElement,
  picture: StudioPicture,
  { waves, error }: StudioEffects,
  frame: { width: number; height: number },
) {
  const art = placeArt(frame)
  const boxes = STUDIO_ART_BOXES[picture]
  // waves and error name an entry in the picture's boxes. When the picture has no such entry, the
  // ring stays where it was.
  const waveRing = waves && boxes[waves]
  if (waveRing) moveTo(part(shell, "waves"), art.ring(waveRing))

  // The cloud's box is a rectangle, so a ring is first made around it; the other entries are used
  // as rings directly.
  const errorRing = error === "cloud" ? around(boxes.cloud, 0.5, 0.75) : error && boxes[error]
  if (errorRing) moveTo(part(shell, "error-ring"), art.ring(errorRing, 1.04))

  if (boxes.rise) {
    const { from, to } = boxes.rise
    const rise = part(shell, "rise")
    moveTo(rise, art.ring([from[0], from[1], 0.07, 0.008]))
    // The heights are fractions of the art: from 0.6 to 0.4 on art 800px high gives -160px, which
    // is upward.
    rise.style.setProperty("--travel", `${(to[1] - from[1]) * art.height}px`)
  }

  const [first, second] = part(shell, "ripples").children
  if (boxes.qr && boxes.code) {
    // Relies on the markup's order, the QR zone first and the code zone second.
    const [qrZone, codeZone] = part(shell, "qr-actions").children
    moveTo(qrZone, art.rect(boxes.qr))
    moveTo(codeZone, art.rect(boxes.code))
    moveTo(first, art.ring(ringAround(boxes.qr, 0.32, 0.22)))
    moveTo(second, art.ring(ringAround(boxes.code, 0.5, 0.8)))
  } else if (boxes.velkor) {
    // With only the device to point at, one ripple is used and the second is hidden below.
    moveTo(part(shell, "device"), art.rect(boxes.velkor))
    moveTo(first, art.ring(ringAround(boxes.velkor, 0.62, 0.5)))
  }
  ;(second as HTMLElement).hidden = !boxes.qr
}

const around = (rect: Rect | undefined, across: number, down: number) =>
  rect && ringAround(rect, across, down)
