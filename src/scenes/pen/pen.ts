export type Pen = CanvasRenderingContext2D
export type Point = [x: number, y: number]

/** Colour and width of the lines that follow. */
export function ink(pen: Pen, color: string, width: number) {
  pen.strokeStyle = color
  pen.lineWidth = width
}

export function line(pen: Pen, x1: number, y1: number, x2: number, y2: number) {
  pen.beginPath()
  pen.moveTo(x1, y1)
  pen.lineTo(x2, y2)
  pen.stroke()
}

export function polyline(pen: Pen, points: Point[]) {
  pen.beginPath()
  for (const [x, y] of points) pen.lineTo(x, y)
  pen.stroke()
}

/** A soft line that bends at the points instead of breaking there. */
export function curve(pen: Pen, points: Point[], { closed = false } = {}) {
  const last = points.length - 1
  const first = points[0]
  const end = points[last]
  if (!first || !end) return
  pen.beginPath()
  if (closed) pen.moveTo((first[0] + end[0]) / 2, (first[1] + end[1]) / 2)
  else pen.moveTo(first[0], first[1])
  points.forEach(([x, y], index) => {
    const [nextX, nextY] = points[index + 1] ?? first
    if (closed || index < last - 1) {
      pen.quadraticCurveTo(x, y, (x + nextX) / 2, (y + nextY) / 2)
    } else if (index === last - 1) {
      pen.quadraticCurveTo(x, y, nextX, nextY)
    }
  })
  pen.stroke()
}

export function circle(pen: Pen, x: number, y: number, radius: number) {
  pen.beginPath()
  pen.arc(x, y, radius, 0, 2 * Math.PI)
  pen.stroke()
}

export function disc(pen: Pen, x: number, y: number, radius: number, fill?: string) {
  if (fill) pen.fillStyle = fill
  pen.beginPath()
  pen.arc(x, y, radius, 0, 2 * Math.PI)
  pen.fill()
}

export function ellipse(pen: Pen, x: number, y: number, rx: number, ry: number) {
  pen.beginPath()
  pen.ellipse(x, y, rx, ry, 0, 0, 2 * Math.PI)
  pen.stroke()
}

/** A filled ellipse. */
export function oval(pen: Pen, x: number, y: number, rx: number, ry: number, fill?: string) {
  if (fill) pen.fillStyle = fill
  pen.beginPath()
  pen.ellipse(x, y, rx, ry, 0, 0, 2 * Math.PI)
  pen.fill()
}

export function box(pen: Pen, x: number, y: number, w: number, h: number, radius = 0) {
  pen.beginPath()
  pen.roundRect(x, y, w, h, radius)
  pen.stroke()
}

/** Draws with the origin moved to a place and turned. */
export function at(pen: Pen, x: number, y: number, angle: number, draw: () => void) {
  pen.save()
  pen.translate(x, y)
  pen.rotate(angle)
  draw()
  pen.restore()
}
