/*
 * Draws a square floor seen at a slant, turning slowly with four marked points on it, over a
 * lattice of dots. Nothing is kept between frames: the angle follows from the frame number alone,
 * and an opaque fill wipes the previous picture. Floor and sensors share one projection, so the
 * sensors stay in place on the turning floor.
 */
import { type ExtensionPreviewPainter, everyFrame, fillDot, TAU } from "./animation"

const SENSORS = [
  [0.3, 0.5],
  [0.6, 0.4],
  [0.5, 0.7],
  [0.8, 0.6],
] as const
const CORNERS = [
  [0.5, 0.5],
  [-0.5, 0.5],
  [-0.5, -0.5],
  [0.5, -0.5],
] as const

/** A slowly turning room with four sensors. */
export const paintRoom3dPreview: ExtensionPreviewPainter = (context, width, height) => {
  const centreX = 0.5 * width
  const centreY = 0.45 * height
  const size = 0.35 * Math.min(width, height)

  return everyFrame((frame) => {
    const turn = frame * 0.003
    const cos = Math.cos(turn)
    const sin = Math.sin(turn)
    context.fillStyle = "rgba(202,198,206,1)"
    context.fillRect(0, 0, width, height)

    context.strokeStyle = "rgba(59,130,246,0.10)"
    context.lineWidth = 0.5
    const step = size * 0.18
    // Eleven by eleven dots on two axes 120 degrees apart, with y halved to flatten the lattice.
    for (let i = -5; i <= 5; i++) {
      for (let j = -5; j <= 5; j++) {
        const x = centreX + i * step * cos + j * step * Math.cos(turn + TAU / 3)
        const y = centreY + 0.5 * (i * step * sin + j * step * Math.sin(turn + TAU / 3))
        context.beginPath()
        context.arc(x, y, 0.5, 0, TAU)
        context.stroke()
      }
    }

    // Turns a point and squashes its depth. With no turn, (100, 50) lands 100 right of the centre
    // and 15 below it.
    const onFloor = (a: number, b: number): [number, number] => [
      centreX + a * cos - b * sin * 0.4,
      centreY + a * sin * 0.5 + b * cos * 0.3,
    ]
    context.beginPath()
    // On an empty path the first lineTo acts as a moveTo.
    for (const [a, b] of CORNERS) context.lineTo(...onFloor(a * size, b * size))
    context.closePath()
    context.fillStyle = "rgba(59,130,246,0.05)"
    context.fill()
    context.strokeStyle = "rgba(59,130,246,0.19)"
    context.lineWidth = 1
    context.stroke()

    for (const [a, b] of SENSORS) {
      // Sensors are given from 0 to 1, corners from -0.5 to 0.5, so 0.3 becomes -0.2.
      const [x, y] = onFloor((a - 0.5) * size, (b - 0.5) * size)
      fillDot(context, x, y, 4, "rgba(16,185,129,0.40)")
      fillDot(context, x, y, 8, "rgba(16,185,129,0.10)")
      context.beginPath()
      context.moveTo(x, y - 10)
      context.lineTo(x, y - 22)
      context.strokeStyle = "rgba(16,185,129,0.18)"
      context.lineWidth = 0.5
      context.stroke()
    }
  })
}
