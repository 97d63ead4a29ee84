import type { Pen } from "@/scenes/pen"
import type { FigureCategory } from "../model/contexts"
import type { ParadeEntity, ParadeLayer } from "../model/entity"

export interface ParadeFigure {
  id: string
  category: FigureCategory
  tags: string[]
  /** Carries an advertising name. */
  hasAdPanel: boolean
  speedRange: [slowest: number, fastest: number]
  scale: number
  /** Phase units per second. */
  motionRate: number
  layer: ParadeLayer
  spawnWeight: number
  draw(pen: Pen, entity: ParadeEntity, groundY: number): void
}

type Draw = (pen: Pen, entity: ParadeEntity) => void

/**
 * Draws a figure that faces right in its own measure, with the origin on the ground below it (or,
 * for one in the sky, at its own middle).
 */
export function placed(pen: Pen, entity: ParadeEntity, y: number, draw: Draw): void {
  const { x, facing, scale, colors } = entity
  pen.save()
  pen.translate(x, y)
  pen.scale(facing * scale, scale)
  pen.fillStyle = colors.primary
  pen.strokeStyle = colors.primary
  pen.lineCap = "round"
  pen.lineJoin = "round"
  draw(pen, entity)
  pen.restore()
}

export const onGround =
  (draw: Draw): ParadeFigure["draw"] =>
  (pen, entity, groundY) =>
    placed(pen, entity, groundY, draw)

export const inSky =
  (heightOf: (phase: number) => number, draw: Draw): ParadeFigure["draw"] =>
  (pen, entity) =>
    placed(pen, entity, heightOf(entity.phase), draw)

/** A limb: a line of its own width. */
export function limb(pen: Pen, width: number, ...points: [number, number][]): void {
  pen.lineWidth = width
  pen.beginPath()
  for (const [x, y] of points) pen.lineTo(x, y)
  pen.stroke()
}

export function shape(pen: Pen, ...points: [number, number][]): void {
  pen.beginPath()
  for (const [x, y] of points) pen.lineTo(x, y)
  pen.closePath()
  pen.fill()
}

/** A rounded block. */
export function block(
  pen: Pen,
  x: number,
  y: number,
  width: number,
  height: number,
  radius: number | number[],
): void {
  pen.beginPath()
  pen.roundRect(x, y, width, height, radius)
  pen.fill()
}

/** What is drawn inside is cut out of the silhouette. */
export function cutOut(pen: Pen, { colors }: ParadeEntity, draw: () => void): void {
  pen.save()
  pen.fillStyle = colors.background
  pen.strokeStyle = colors.background
  draw()
  pen.restore()
}

export function drawWheel(
  pen: Pen,
  entity: ParadeEntity,
  x: number,
  radius: number,
  y = -radius,
): void {
  pen.beginPath()
  pen.arc(x, y, radius, 0, 2 * Math.PI)
  pen.fill()
  cutOut(pen, entity, () => {
    pen.beginPath()
    pen.arc(x, y, 0.38 * radius, 0, 2 * Math.PI)
    pen.fill()
    for (let spoke = 0; spoke < 5; spoke++) {
      const angle = entity.wheelRot + (spoke * 2 * Math.PI) / 5
      const [dx, dy] = [Math.cos(angle) * radius, Math.sin(angle) * radius]
      limb(pen, 0.5, [x + 0.32 * dx, y + 0.32 * dy], [x + 0.82 * dx, y + 0.82 * dy])
    }
  })
}

/** A name reads from left to right, whichever way its vehicle goes. */
export function drawAdName(pen: Pen, entity: ParadeEntity, x: number, y: number, size: number) {
  const { adText, facing } = entity
  if (!adText) return
  cutOut(pen, entity, () => {
    pen.translate(x, y)
    pen.scale(facing, 1)
    pen.font = `bold ${size}px system-ui, sans-serif`
    pen.textAlign = "center"
    pen.textBaseline = "middle"
    pen.fillText(adText, 0, 0)
  })
}
