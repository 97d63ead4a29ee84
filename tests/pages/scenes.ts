import { createNoise2D, createNoise3D } from "simplex-noise"
import { sceneOf, sceneSeedHash, TAB_SCENES } from "@/scenes/pictures"

declare global {
  interface Window {
    /** Milliseconds that a call of each scene's painter takes, on average. */
    timeScenes(): Record<string, number>
  }
}

const FRAMES = 300
const SIZE = { width: 1220, height: 844 }
const RATIO = 1.5

window.timeScenes = () => {
  const pen = document.createElement("canvas").getContext("2d")!
  pen.canvas.width = SIZE.width * RATIO
  pen.canvas.height = SIZE.height * RATIO
  const noise3D = createNoise3D()
  const pointer = { x: 600, y: 400, clicking: true }
  const timed = Object.keys(TAB_SCENES).map((key) => {
    const scene = sceneOf(key)
    const state = scene.build(SIZE.width, SIZE.height, sceneSeedHash(key), createNoise2D())
    const start = performance.now()
    for (let frame = 0; frame < FRAMES; frame++) {
      pen.clearRect(0, 0, pen.canvas.width, pen.canvas.height)
      scene.draw(pen, state, frame / 60, SIZE.width, SIZE.height, noise3D, pointer)
    }
    // Reading a pixel waits for all that is still to be drawn.
    pen.getImageData(0, 0, 1, 1)
    return [key, (performance.now() - start) / FRAMES] as const
  })
  return Object.fromEntries(timed)
}
