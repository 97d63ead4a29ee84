/*
 * Draws the odd figures of the parade and lists them with their speeds and weights. Their movement
 * comes from sines of the entity's phase, and several act differently while the entity is looking,
 * mostly timed by its lookPhase. Features such as eyes and lights are cut out after the body,
 * since a later fill would cover them. Some stand on the ground and others hover above it, yet
 * they share the ground layer.
 */
import { at, disc, oval, type Pen } from "@/scenes/pen"
import type { ParadeEntity } from "../model/entity"
import { block, cutOut, limb, onGround, type ParadeFigure, placed, shape } from "./figure"

/**
 * Takes whole turns instead of radians: 0.25 gives 1 and 0.5 gives 0.
 */
const wave = (turns: number) => Math.sin(2 * Math.PI * turns)

function drawEyesWithWings(pen: Pen, entity: ParadeEntity) {
  const { phase, lookPhase, state } = entity
  const flap = 0.7 * wave(phase)
  // Shape and angle are both mirrored by side, so the wings rise and fall together.
  for (const side of [-1, 1]) {
    at(pen, side * 11, -10, side * -flap, () => {
      pen.beginPath()
      pen.moveTo(-side, -2)
      pen.quadraticCurveTo(side * 6, -10, side * 13, -6)
      pen.quadraticCurveTo(side * 10, -3, side * 9, -1)
      pen.quadraticCurveTo(side * 6, -0.5, side * 5, 2)
      pen.quadraticCurveTo(side * 2, 1, -side, 3)
      pen.fill()
    })
  }
  // A blink comes round every 0.35 of phase: the eyes are shut below 0.2, half open up to 0.35 and
  // open for the rest of the 7. A phase of 0.005 gives 0.1, so shut.
  const blink = (20 * phase) % 7
  const open = blink < 0.2 ? 0 : blink < 0.35 ? 0.5 : 1
  // The pupils rest 1 unit ahead, and sweep 1.5 to either side while the figure is looking.
  const gaze = state === "looking" ? 1.5 * Math.sin(1.5 * lookPhase) : 1
  for (const x of [-6, 6]) {
    disc(pen, x, -10, 5)
    // The plain disc that remains is the closed lid.
    if (open === 0) continue
    cutOut(pen, entity, () => oval(pen, x, -10, 3.5, 3.5 * open))
    oval(pen, x + gaze, -10, 2, 2 * open)
  }
}

function drawUfo(pen: Pen, entity: ParadeEntity) {
  if (entity.state === "looking") {
    pen.save()
    // The beam pulses between 0.08 and 0.32. The save and restore around it keep the saucer
    // opaque.
    pen.globalAlpha = Math.max(0.02, 0.05 + 0.03 * Math.sin(4 * entity.lookPhase)) * 4
    shape(pen, [-4, 2], [4, 2], [12, 30], [-12, 30])
    pen.restore()
  }
  pen.beginPath()
  pen.arc(0, -1, 6, Math.PI, 0)
  pen.fill()
  oval(pen, 0, 0, 15, 3)
  cutOut(pen, entity, () => {
    for (const x of [-10, -5, 0, 5, 10]) disc(pen, x, 0.4, 0.9)
  })
}

function drawGhost(pen: Pen, entity: ParadeEntity) {
  const { phase, state, lookPhase } = entity
  // With the doubling below, the ghost shows at 0.7, or flickers between 0.1 and 0.7 while
  // looking. Nothing here resets the alpha; the restore in placed does.
  pen.globalAlpha =
    state === "looking" ? Math.max(0.05, 0.15 + 0.2 * Math.sin(5 * lookPhase)) : 0.35
  // It is see-through already; the bar's silhouettes would leave nothing of it.
  pen.globalAlpha = Math.min(1, 2 * pen.globalAlpha)
  pen.beginPath()
  pen.arc(0, -20, 9, Math.PI, 0)
  // The arc ends at the right, so the hem runs back from x 9 to -9 in steps of 3, waving around y
  // -3, and closePath draws the left side.
  for (let k = 0; k <= 6; k++) {
    pen.lineTo(9 - 3 * k, -3 + 2 * Math.sin(3 * phase + 1.5 * k))
  }
  pen.closePath()
  pen.fill()
  cutOut(pen, entity, () => {
    oval(pen, -1, -20, 1.5, 2.2)
    oval(pen, 5, -20, 1.5, 2.2)
  })
}

function drawRobot(pen: Pen, entity: ParadeEntity) {
  const stride = entity.state === "looking" ? 0 : wave(entity.phase)
  for (const side of [-1, 1]) {
    // The leg turns around the hip at y -10. Its 7.5 and the foot's 2.5 add up to 10, so the sole
    // touches the ground when upright.
    at(pen, side * 3, -10, side * 0.35 * stride, () => {
      limb(pen, 3, [0, 0], [0, 7.5])
      block(pen, -2, 7.5, 5, 2.5, 1)
    })
    // The sign is opposite to that of the leg on the same side, so the arm swings against it.
    at(pen, side * 7.5, -21.5, side * -0.44 * stride, () => {
      limb(pen, 2.4, [0, 0], [0, 9])
      disc(pen, 0, 10, 1.8)
    })
  }
  block(pen, -6, -23.5, 12, 14, 2)
  limb(pen, 2.4, [0, -24], [0, -26])
  block(pen, -5, -34, 10, 8, 2)
  // The antenna sways twice per stride and does not depend on the state, unlike the limbs.
  const sway = 2 * wave(2 * entity.phase)
  limb(pen, 0.8, [0, -34], [sway * 0.5, -37.5])
  disc(pen, sway * 0.5, -38.5, 1.4)
  cutOut(pen, entity, () => {
    disc(pen, -1, -30.4, 1.2)
    disc(pen, 3, -30.4, 1.2)
    for (const x of [-3, 0, 3]) disc(pen, x, -18, 0.9)
  })
}

const BALLOONS = [
  { x: -6, y: -24, rx: 4, ry: 5.5 },
  { x: 0, y: -31, rx: 3.5, ry: 5 },
  { x: 6.5, y: -25, rx: 4.2, ry: 5.2 },
  { x: 1, y: -20, rx: 3.2, ry: 4.8 },
]

function drawBalloonBunch(pen: Pen, { phase }: ParadeEntity) {
  // The bunch climbs with the phase and stops 15 units up, at phase 7.5.
  pen.translate(0, -Math.min(2 * phase, 15))
  BALLOONS.forEach(({ x, y, rx, ry }, index) => {
    // Each balloon has its own rhythm and starting point, so they drift apart while their strings
    // still meet at the origin.
    const sway = 1.4 * Math.sin((2 + 0.4 * index) * phase + index)
    limb(pen, 0.5, [x + sway, y + ry], [0.4 * x, -8], [0, 0])
    oval(pen, x + sway, y, rx, ry)
    shape(
      pen,
      [x + sway, y + ry - 0.6],
      [x + sway - 1.2, y + ry + 1.4],
      [x + sway + 1.2, y + ry + 1.4],
    )
  })
}

function drawPaperPlane(pen: Pen, entity: ParadeEntity) {
  const { phase, motionRate, speed, scale } = entity
  // Negative angles lift the nose, and the cosine matches the climb in the figure's hovering
  // height. Speed counts without its sign because placed does the mirroring, and 1 stands in for a
  // speed of 0. With scale 0.5, motionRate 1.5 and speed 10, the steepest pitch is atan2(7.5, 10),
  // about 0.64.
  pen.rotate(-Math.atan2(10 * scale * Math.cos(2.5 * phase) * motionRate, Math.abs(speed) || 1))
  shape(pen, [8, 0], [-6, -6], [-3.5, -0.6], [-6, 3.5])
  cutOut(pen, entity, () => limb(pen, 0.6, [7, 0], [-3.5, -0.6]))
}

/**
 * The layer is ground for the hovering figures too, so their emotes are placed from the ground
 * line and not from their height.
 */
const weird = (
  id: string,
  spawnWeight: number,
  speedRange: [number, number],
  scale: number,
  motionRate: number,
  draw: ParadeFigure["draw"],
): ParadeFigure => ({
  id,
  category: "weird",
  tags: [],
  hasAdPanel: false,
  speedRange,
  scale,
  motionRate,
  layer: "ground",
  spawnWeight,
  draw,
})

/** Above the ground, at a height in the figure's own measure. */
const hovering =
  (heightOf: (phase: number) => number, draw: typeof drawUfo): ParadeFigure["draw"] =>
  (pen, entity, groundY) =>
    placed(pen, entity, groundY - heightOf(entity.phase) * entity.scale, draw)

export const WEIRD: ParadeFigure[] = [
  weird("eyes-with-wings", 3, [5, 10], 0.7, 2, onGround(drawEyesWithWings)),
  weird(
    "ufo",
    2,
    [8, 15],
    0.8,
    0.5,
    hovering((phase) => 15 + 2 * Math.sin(2 * phase), drawUfo),
  ),
  weird("ghost", 3, [3, 7], 0.9, 1, onGround(drawGhost)),
  weird("robot", 2, [6, 12], 0.85, 1.8, onGround(drawRobot)),
  weird("balloon-bunch", 3, [2, 5], 0.8, 0.3, onGround(drawBalloonBunch)),
  weird(
    "paper-plane",
    3,
    [8, 18],
    0.5,
    1.5,
    hovering((phase) => 15 + 10 * Math.sin(2.5 * phase), drawPaperPlane),
  ),
]
