/*
 * Defines the figures that cross the sky and how they are drawn. Their outlines face right around
 * their own middle, and placed or inSky moves, mirrors and scales them. Height comes from the
 * entity's phase through a sine and takes no account of the ground. Propeller and rotors run on
 * the clock instead, so they turn even if the phase stands still.
 */
import { oval, type Pen } from "@/scenes/pen"
import type { ParadeEntity } from "../model/entity"
import { drawBanner } from "./banner"
import { block, drawAdName, inSky, limb, type ParadeFigure, placed, shape } from "./figure"

function drawPlane(pen: Pen) {
  oval(pen, 0, 0, 12, 2.5)
  shape(pen, [-11.5, -0.5], [-14, -6], [-10.5, -6], [-7, -1])
  shape(pen, [-3, 0], [-7, 5], [-3, 5], [4, 0.5])
  shape(pen, [-2, -1.8], [0.5, -4.4], [4, -4.4], [5, -1.8])
  // A glimpse of the blades, whatever the frame rate.
  const blade = 4.5 * Math.sin(0.03 * performance.now())
  limb(pen, 0.8, [12.4, -blade], [12.4, blade])
}

function drawBlimp(pen: Pen, entity: ParadeEntity) {
  shape(pen, [-13, -2], [-20, -7], [-20.5, -2], [-15, 1])
  shape(pen, [-13, 2], [-20, 7], [-20.5, 2], [-15, -1])
  oval(pen, 0, 0, 17.5, 5)
  limb(pen, 0.6, [-4, 4], [-4, 7])
  limb(pen, 0.6, [4, 4], [4, 7])
  block(pen, -7, 6, 14, 4, 2)
  drawAdName(pen, entity, 0, 0.4, 6)
}

function drawDrone(pen: Pen, { phase }: ParadeEntity) {
  pen.translate(0.5 * Math.sin(3.1 * phase), 0)
  block(pen, -4, -2, 8, 4, 1.8)
  limb(pen, 0.8, [-3, 2], [-4.5, 4.5], [-6, 4.5])
  limb(pen, 0.8, [3, 2], [4.5, 4.5], [6, 4.5])
  // The outer rotors sit lower than the inner ones. The index shifts each rotor's swing, so their
  // half widths, between 0.6 and 4.2, do not change in step.
  for (const [index, x] of [-10, -6, 6, 10].entries()) {
    const y = index === 0 || index === 3 ? -2.5 : -4
    limb(pen, 1, [Math.sign(x) * 3, -0.5], [x, y])
    const reach = 3.6 * Math.abs(Math.cos(0.04 * performance.now() + 0.5 * index)) + 0.6
    limb(pen, 0.7, [x - reach, y - 1], [x + reach, y - 1])
  }
}

function drawFlock(pen: Pen, { id, phase, motionRate }: ParadeEntity) {
  // The size follows from the id, so a flock keeps its number of birds from frame to frame: id 7
  // gives 3 + 1 = 4.
  const count = 3 + (id % 3)
  for (let index = 0; index < count; index++) {
    // Index 0 leads at the origin; 1 and 2 share row 1 at (-8, -4) and (-8, 4), 3 and 4 row 2 at
    // twice that, which forms a V.
    const row = Math.ceil(index / 2)
    const [x, y] = [-8 * row, (index % 2 === 1 ? -4 : 4) * row]
    // Each bird is 0.15 of a wingbeat ahead of the one before it, so the beat ripples through the
    // flock.
    const lift = 3 * Math.sin((phase * motionRate + 0.15 * index) * 2 * Math.PI)
    pen.lineWidth = 1.5
    pen.beginPath()
    pen.moveTo(x - 5, y - lift)
    pen.quadraticCurveTo(x - 2, y - 1.5 - 0.4 * lift, x, y)
    pen.quadraticCurveTo(x + 2, y - 1.5 - 0.4 * lift, x + 5, y - lift)
    pen.stroke()
  }
}

function drawHotAirBalloon(pen: Pen) {
  pen.beginPath()
  // The arc runs clockwise over the top from about (-9.8, 5), the same point where the last curve
  // ends, so the outline closes without a step.
  pen.arc(0, 0, 11, 0.85 * Math.PI, 0.15 * Math.PI)
  pen.quadraticCurveTo(7, 12, 3, 18)
  pen.lineTo(-3, 18)
  pen.quadraticCurveTo(-7, 12, -9.8, 5)
  pen.fill()
  for (const side of [-3, -1, 1, 3]) limb(pen, 0.5, [side, 18], [side * 1.2, 24])
  block(pen, -4, 24, 8, 4, 1)
}

const flying = (
  id: string,
  spawnWeight: number,
  speedRange: [number, number],
  scale: number,
  draw: ParadeFigure["draw"],
  { hasAdPanel = false, motionRate = 0 } = {},
): ParadeFigure => ({
  id,
  category: "flying",
  tags: [],
  hasAdPanel,
  speedRange,
  scale,
  motionRate,
  layer: "sky",
  spawnWeight,
  draw,
})

/**
 * Body and banner both take their height from here; with separate formulas the cloth would come
 * loose from the plane's bobbing.
 */
const planeHeight = (phase: number) => 14 + 0.15 * Math.sin(1.2 * phase)

export const FLYING: ParadeFigure[] = [
  flying(
    "plane-banner",
    4,
    [20, 32],
    0.8,
    (pen, entity) => {
      // placed restores the pen before the banner is drawn, because the tow point is computed in
      // the entity's own x and y, without the figure's mirroring and scale.
      placed(pen, entity, planeHeight(entity.phase), drawPlane)
      drawBanner(pen, entity, planeHeight(entity.phase))
    },
    { hasAdPanel: true },
  ),
  flying(
    "blimp",
    3,
    [8, 15],
    1,
    inSky((phase) => 15 + 0.8 * Math.sin(0.8 * phase), drawBlimp),
    { hasAdPanel: true },
  ),
  flying(
    "drone",
    3,
    [15, 25],
    0.5,
    inSky((phase) => 18 + 1.5 * Math.sin(4.5 * phase) + 0.8 * Math.sin(7.2 * phase), drawDrone),
  ),
  flying(
    "bird-flock",
    4,
    [12, 20],
    0.4,
    inSky((phase) => 15 + 2 * Math.sin(phase), drawFlock),
    { motionRate: 3 },
  ),
  flying(
    "hot-air-balloon",
    2,
    [3, 7],
    1,
    inSky((phase) => 10 + Math.sin(0.5 * phase), drawHotAirBalloon),
  ),
]
