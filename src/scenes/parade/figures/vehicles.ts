/*
 * Draws the vehicles in silhouette, facing right with the ground at y 0, and lists them with their
 * speeds and weights. Bodies come first, then windows and names cut out in the background colour,
 * then wheels over the lower edge. Wheels and spokes turn with the entity's wheelRot, while the
 * cyclist's legs follow its phase. The factory wraps the drawing functions in onGround, so they
 * need not deal with position, direction or scale.
 */
import { circle, disc, oval, type Pen } from "@/scenes/pen"
import type { ParadeEntity } from "../model/entity"
import {
  block,
  cutOut,
  drawAdName,
  drawWheel,
  limb,
  onGround,
  type ParadeFigure,
  shape,
} from "./figure"

/** The rest of the silhouette still shows a little through a pane. */
function drawWindow(pen: Pen, entity: ParadeEntity, ...corners: [number, number][]) {
  // cutOut saves and restores the pen, which keeps the lowered alpha from reaching the wheels and
  // name drawn afterwards.
  cutOut(pen, entity, () => {
    pen.globalAlpha = 0.55
    shape(pen, ...corners)
  })
}

function drawCar(pen: Pen, entity: ParadeEntity) {
  pen.beginPath()
  pen.moveTo(-28, -3.5)
  pen.quadraticCurveTo(-29.5, -9.5, -25, -10)
  pen.lineTo(-19, -10.6)
  pen.quadraticCurveTo(-13, -16, -6, -16)
  pen.lineTo(3, -16)
  pen.quadraticCurveTo(8, -15.6, 14, -10.4)
  pen.quadraticCurveTo(27, -9.6, 29, -6.5)
  pen.quadraticCurveTo(29.6, -4, 28, -3.5)
  pen.closePath()
  pen.fill()
  drawWindow(pen, entity, [-15, -10.6], [-9.5, -14.4], [-4, -14.4], [-4, -10.6])
  drawWindow(pen, entity, [-2, -10.6], [-2, -14.4], [3.4, -14.4], [9.6, -10.6])
  drawWheel(pen, entity, -16, 3.8)
  drawWheel(pen, entity, 18, 3.8)
}

function drawVan(pen: Pen, entity: ParadeEntity) {
  block(pen, -30, -23.5, 40, 20, 2)
  pen.beginPath()
  // The nose starts at x 9, one unit inside the box that ends at 10, so no gap shows between them.
  pen.moveTo(9, -19)
  pen.lineTo(17, -19)
  pen.quadraticCurveTo(22, -17, 24, -11.4)
  pen.quadraticCurveTo(28, -10.4, 28, -3.5)
  pen.lineTo(9, -3.5)
  pen.fill()
  drawWindow(pen, entity, [12.5, -17], [16.6, -17], [21, -11.5], [12.5, -11.5])
  // The middle of the box: it spans -30 to 10 across and -23.5 to -3.5 in height.
  drawAdName(pen, entity, -10, -13.5, 6)
  drawWheel(pen, entity, -20, 3.8)
  drawWheel(pen, entity, 18, 3.8)
}

function drawTruck(pen: Pen, entity: ParadeEntity) {
  block(pen, -38, -28, 50, 24, 1.5)
  // The chassis bridges the gap between the box, which ends at 12, and the cab, which starts at
  // 14.
  limb(pen, 2, [-36, -4.6], [28, -4.6])
  // Radii go clockwise from the top left, so the 5 rounds the upper front corner of the cab.
  block(pen, 14, -21, 15, 17, [2, 5, 1, 1])
  block(pen, 28, -7, 4, 3, 1)
  drawWindow(pen, entity, [18.5, -18.5], [25, -18.5], [27, -12.5], [18.5, -12.5])
  drawAdName(pen, entity, -13, -16.5, 7)
  for (const x of [-28, -10, 22]) drawWheel(pen, entity, x, 4)
}

const point = (x: number, y: number): [number, number] => [x, y]

function drawBicycle(pen: Pen, { phase, wheelRot }: ParadeEntity) {
  pen.lineWidth = 1.1
  for (const x of [-12, 12]) {
    circle(pen, x, -5.5, 5)
    pen.lineWidth = 0.4
    // The spokes are full diameters, so three of them, 60 degrees apart, look like six.
    for (let spoke = 0; spoke < 3; spoke++) {
      const angle = wheelRot + (spoke * Math.PI) / 3
      const [dx, dy] = [4.8 * Math.cos(angle), 4.8 * Math.sin(angle)]
      limb(pen, 0.4, [x - dx, -5.5 - dy], [x + dx, -5.5 + dy])
    }
    // limb leaves its own width on the pen, so the rim's width is set again for the second wheel.
    pen.lineWidth = 1.1
  }
  const [saddle, crank, bar] = [point(-5, -14), point(0, -6), point(9, -15)]
  limb(pen, 1.2, [-12, -5.5], saddle, crank, [-12, -5.5])
  limb(pen, 1.2, saddle, [8.4, -13], crank)
  limb(pen, 1.2, [12, -5.5], bar, [7, -16])
  // The feet are half a turn apart on a circle of radius 3 around the crank: at phase 0 they are
  // at (3, -6) and (-3, -6).
  for (const turn of [0, Math.PI]) {
    const angle = 2 * Math.PI * phase + turn
    const [footX, footY] = [3 * Math.cos(angle), -6 + 3 * Math.sin(angle)]
    // The knee follows the foot at 0.4 of its offset from the crank, while the hip stays on the
    // saddle.
    limb(pen, 2, [-5, -15], [2.5 + 0.4 * footX, -12 + 0.4 * (footY + 6)], [footX, footY])
  }
  limb(pen, 3.6, [-4.6, -15.5], [1, -22])
  limb(pen, 1.7, [1, -21.5], [4.5, -17.5], [7.4, -16])
  oval(pen, 3, -26, 3, 3.5)
}

/** Upright, on something that carries. */
function drawRider(pen: Pen, headY: number, sway: number, hand: [number, number]) {
  // The upper body hangs from headY, but the feet stay at -3. Sway moves the shoulder fully and
  // the hip by half, so the rider leans without sliding on the deck.
  const [shoulder, hip] = [headY + 7.5, headY + 17]
  limb(pen, 2.3, [sway * 0.5, hip], [1.5, -5], [2.5, -3])
  limb(pen, 2.3, [sway * 0.5, hip], [-2.5, -5], [-2, -3])
  limb(pen, 3.7, [sway, shoulder], [sway * 0.5, hip])
  limb(pen, 1.8, [sway, shoulder], hand)
  oval(pen, sway + 0.6, headY, 3.1, 3.7)
}

function drawScooter(pen: Pen, entity: ParadeEntity) {
  limb(pen, 1.8, [-8, -4], [6, -4], [8, -6])
  limb(pen, 1.4, [8, -4], [6.4, -18])
  limb(pen, 1.4, [4.6, -18], [8, -18])
  drawRider(pen, -28, -1, [5.6, -18])
  drawWheel(pen, entity, -8, 3)
  drawWheel(pen, entity, 8, 3)
}

function drawSkateboard(pen: Pen, { wheelRot }: ParadeEntity) {
  limb(pen, 1.6, [-10, -4.4], [-7.5, -3.2], [7.5, -3.2], [10, -4.4])
  for (const x of [-7, -4.6, 4.6, 7]) disc(pen, x, -1.3, 1.3)
  // The balance follows the wheels, one sway for two full turns, so it stops when they do.
  const sway = 0.5 * Math.sin(wheelRot / 2)
  // drawRider draws one arm, so the rear one is added here. Its -16.5 is the rider's shoulder, -24
  // + 7.5, and must change with that head height. The hands move in opposite directions as the
  // rider sways.
  limb(pen, 1.8, [sway, -16.5], [-7, -14 + sway])
  drawRider(pen, -24, sway, [7, -14 - sway])
}

/**
 * hasAdPanel and motionRate are optional; a vehicle that leaves them out carries no name and has a
 * rate of 0.
 */
const vehicle = (
  id: string,
  spawnWeight: number,
  speedRange: [number, number],
  scale: number,
  draw: (pen: Pen, entity: ParadeEntity) => void,
  { hasAdPanel = false, motionRate = 0 } = {},
): ParadeFigure => ({
  id,
  category: "vehicles",
  tags: [],
  hasAdPanel,
  speedRange,
  scale,
  motionRate,
  layer: "ground",
  spawnWeight,
  draw: onGround(draw),
})

export const VEHICLES: ParadeFigure[] = [
  vehicle("car", 14, [30, 55], 0.95, drawCar),
  vehicle("van", 6, [25, 45], 1, drawVan, { hasAdPanel: true }),
  vehicle("truck", 5, [20, 35], 1, drawTruck, { hasAdPanel: true }),
  vehicle("bicycle", 6, [15, 25], 0.85, drawBicycle, { motionRate: 2 }),
  vehicle("scooter", 5, [18, 30], 0.85, drawScooter),
  vehicle("skateboard", 4, [12, 22], 0.85, drawSkateboard),
]
