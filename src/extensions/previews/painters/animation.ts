export const TAU = 2 * Math.PI

/** Starts an animation on the context, in layout pixels, and returns the way to stop it. */
export type ExtensionPreviewPainter = (
  context: CanvasRenderingContext2D,
  width: number,
  height: number,
) => () => void

export const between = (from: number, to: number) => from + Math.random() * (to - from)

export const listOf = <T>(length: number, make: (index: number) => T): T[] =>
  Array.from({ length }, (_, index) => make(index))

/** Calls `draw` with 1, 2, 3 … once for each frame of the host. */
export function everyFrame(draw: (frame: number) => void): () => void {
  let count = 0
  let request = requestAnimationFrame(function next() {
    count += 1
    draw(count)
    request = requestAnimationFrame(next)
  })
  return () => cancelAnimationFrame(request)
}

export function fillDot(
  context: CanvasRenderingContext2D,
  x: number,
  y: number,
  radius: number,
  colour: string,
): void {
  context.beginPath()
  context.arc(x, y, radius, 0, TAU)
  context.fillStyle = colour
  context.fill()
}
