/*
 * Draws small animals as silhouettes from ovals, limbs and filled shapes, and lists them with
 * their speeds, scales and weights. The drawings face right, and up is negative y, with the feet
 * of the walking ones close to 0. Movement is computed from the entity's `phase` at each drawing,
 * so nothing is remembered between frames. Some functions shift or turn the pen and do not undo
 * it, so restoring it is left to whoever calls them.
 */
import { at, disc, oval, type Pen } from "@/scenes/pen"
import type { ParadeEntity } from "../model/entity"
import { limb, onGround, type ParadeFigure, placed, shape } from "./figure"

const DEGREE = Math.PI / 180
/**
 * Counts in full turns, not radians: 0.25 gives 1, 0.5 gives 0 and 0.75 gives -1.
 */
const wave = (turns: number) => Math.sin(2 * Math.PI * turns)
/**
 * Stopping and resuming count as walking, so the legs keep moving until the animal really stands
 * and looks.
 */
const isWalking = ({ state }: ParadeEntity) => state !== "looking"

function drawFourLegs(pen: Pen, entity: ParadeEntity, xs: number[], top: number, swing: number) {
  xs.forEach((x, leg) => {
    // Opposite legs step together.
    const turn = leg === 1 || leg === 2 ? 0.5 : 0
    // With a swing of 4 and a phase of 0.25, the outer legs reach 2 forward and the inner ones 2
    // back. The middle joint moves half as far as the foot.
    const step = isWalking(entity) ? swing * 0.5 * wave(entity.phase + turn) : 0
    limb(pen, 1.6, [x, top], [x + 0.5 * step + 0.4, top / 2], [x + step, -0.8])
  })
}

function drawDog(pen: Pen, entity: ParadeEntity) {
  const { phase, state, lookPhase } = entity
  // Every value is computed and the state picks one. The looking entry runs on `lookPhase` in
  // radians, the others on `phase` in turns.
  const wag = {
    moving: 18 * wave(2 * phase),
    resuming: 18 * wave(2 * phase),
    stopping: 10 * wave(1.5 * phase),
    looking: 25 * Math.sin(5 * lookPhase),
  }[state]
  drawFourLegs(pen, entity, [7, 5, -5, -7], -8, 4)
  oval(pen, 0, -9, 10, 4.5)
  at(pen, -9, -11, wag * DEGREE, () => {
    pen.lineWidth = 1.8
    pen.beginPath()
    pen.moveTo(0, 0)
    pen.quadraticCurveTo(-5, -2, -6, -7)
    pen.stroke()
  })
  limb(pen, 4, [8, -10], [11, -14])
  oval(pen, 12, -15, 4, 3.6)
  oval(pen, 15.5, -14, 3, 1.8)
  at(pen, 10, -16, 0.35, () => oval(pen, 0, 1.5, 1.6, 3.6))
}

function drawCat(pen: Pen, entity: ParadeEntity) {
  const { phase, lookPhase } = entity
  const sway = isWalking(entity) ? 20 * wave(0.75 * phase) : 30 * Math.sin(2 * lookPhase)
  drawFourLegs(pen, entity, [5.5, 4, -4, -5.5], -6, 3)
  oval(pen, 0, -7, 8, 3.5)
  at(pen, -7, -8, sway * DEGREE, () => {
    pen.lineWidth = 1.6
    pen.beginPath()
    pen.moveTo(0, 0)
    pen.bezierCurveTo(-7, -1, -3, -8, -7, -11)
    pen.stroke()
  })
  disc(pen, 8.5, -11.5, 3.6)
  shape(pen, [5.6, -13], [5.9, -17.6], [8.6, -14.6])
  shape(pen, [8.6, -14.6], [11.2, -17.6], [11.6, -13])
}

function drawGroundBird(pen: Pen, entity: ParadeEntity) {
  // The negative half of the wave is cut off, so the bird is in the air for half of each phase, 4
  // high at 0.25, and on the ground for the rest.
  const hop = isWalking(entity) ? 4 * Math.max(0, wave(entity.phase)) : 0
  limb(pen, 0.9, [-1, -4 - hop], [-1, -hop], [1, -hop])
  limb(pen, 0.9, [1.4, -4 - hop], [1.4, -hop], [3.4, -hop])
  // The legs above already contain the hop; shifting the pen before them would lift them twice.
  pen.translate(0, -hop)
  oval(pen, 0, -7, 6, 4)
  shape(pen, [-4.5, -8.5], [-12, -10], [-11, -7], [-4.5, -5.5])
  disc(pen, 5.5, -11, 3)
  shape(pen, [8, -12], [12, -10.8], [8, -9.8])
}

function drawButterfly(pen: Pen, { phase }: ParadeEntity) {
  // Stays between 0.15 and 1, so closed wings remain visible as a narrow strip. The absolute value
  // gives two beats per phase.
  const spread = 0.15 + 0.85 * Math.abs(wave(phase))
  pen.globalAlpha = 0.7
  for (const side of [-1, 1]) {
    at(pen, 0, -1.5, side * 0.45, () => oval(pen, side * 5.5 * spread, -3, 5.5 * spread, 6))
    at(pen, 0, 1.5, side * -0.3, () => oval(pen, side * 4 * spread, 3, 4 * spread, 4.5))
  }
  // Only the wings are see-through; body and feelers are drawn at full strength over them.
  pen.globalAlpha = 1
  limb(pen, 1.6, [0, -4], [0, 5])
  limb(pen, 0.6, [0, -4], [-2.5, -9])
  limb(pen, 0.6, [0, -4], [2.5, -9])
}

/** Crouches, flies and lands once in each unit of its phase. */
function hopOf(phase: number): { height: number; flying: boolean; crouch: number } {
  // Only the fraction counts: 3.15 is the deepest crouch, just as 0.15 is.
  const share = phase % 1
  if (share < 0.3) return { height: 0, flying: false, crouch: Math.sin((share / 0.3) * Math.PI) }
  if (share < 0.7) {
    // The flight is half a sine wave: at a share of 0.5 the angle is a quarter turn and the height
    // reaches 6.
    return { height: 6 * Math.sin(((share - 0.3) / 0.4) * Math.PI), flying: true, crouch: 0 }
  }
  return { height: 2 * (1 - (share - 0.7) / 0.3) ** 2, flying: false, crouch: 0 }
}

function drawRabbit(pen: Pen, entity: ParadeEntity) {
  const { height, flying, crouch } = isWalking(entity)
    ? hopOf(entity.phase)
    : { height: 0, flying: false, crouch: 0 }
  // A crouch lowers the whole drawing, and the feet below subtract it again, so they stay at -1
  // while the body sinks.
  pen.translate(0, -height + crouch)
  if (flying) {
    limb(pen, 2.2, [-5, -4], [-10, -2.5])
    limb(pen, 1.8, [5, -4], [9.5, -2.5])
  } else {
    limb(pen, 2.4, [-5, -4], [-6, -1 - crouch], [-1, -1 - crouch])
    limb(pen, 1.8, [5, -5], [5.5, -1 - crouch], [7, -1 - crouch])
  }
  oval(pen, -1, -7.5, 8, 5.5)
  disc(pen, -9, -8, 2.2)
  disc(pen, 7, -12, 4)
  at(pen, 5.5, -15, -0.35, () => oval(pen, 0, -4, 1.4, 5.4))
  at(pen, 7.5, -15, 0, () => oval(pen, 0, -4, 1.4, 5.4))
}

function drawDuck(pen: Pen, entity: ParadeEntity) {
  const step = isWalking(entity) ? wave(entity.phase) : 0
  // The feet move against each other: at phase 0.25 one is 2 forward and the other 2 back.
  limb(pen, 1.2, [-1, -4], [-1 + 2 * step, -0.6], [2 + 2 * step, -0.6])
  limb(pen, 1.2, [1, -4], [1 - 2 * step, -0.6], [4 - 2 * step, -0.6])
  // Turned only after the legs are drawn, so the body waddles by up to 3 degrees while the feet
  // stay level.
  pen.rotate(3 * DEGREE * step)
  pen.beginPath()
  pen.moveTo(-10, -12)
  pen.quadraticCurveTo(-8, -3, 1, -3)
  pen.quadraticCurveTo(8, -3.5, 8, -10)
  pen.quadraticCurveTo(-2, -13, -10, -12)
  pen.fill()
  limb(pen, 3.6, [6, -9], [6.5, -15])
  disc(pen, 7, -16.5, 3.4)
  shape(pen, [9.5, -17.6], [14.5, -15.8], [9.5, -14.6])
}

/**
 * All belong to the ground layer, the butterfly too, so it does not take the single place in the
 * sky.
 */
const animal = (
  id: string,
  spawnWeight: number,
  speedRange: [number, number],
  scale: number,
  motionRate: number,
  draw: ParadeFigure["draw"],
): ParadeFigure => ({
  id,
  category: "animals",
  tags: [],
  hasAdPanel: false,
  speedRange,
  scale,
  motionRate,
  layer: "ground",
  spawnWeight,
  draw,
})

export const ANIMALS: ParadeFigure[] = [
  animal("dog", 14, [8, 16], 1, 2.5, onGround(drawDog)),
  animal("cat", 8, [5, 10], 0.9, 2, onGround(drawCat)),
  animal("bird-ground", 8, [6, 12], 0.6, 3.5, onGround(drawGroundBird)),
  animal("butterfly", 5, [4, 8], 0.5, 4, (pen, entity, groundY) => {
    const { phase, scale } = entity
    // Two sines of different pace make the flight look irregular. The height stays within 19 and
    // 41, which a scale of 0.5 turns into 9.5 to 20.5 above the ground.
    const height = 30 + 8 * Math.sin(2.3 * phase) + 3 * Math.sin(5.1 * phase)
    placed(pen, entity, groundY - height * scale, drawButterfly)
  }),
  animal("rabbit", 7, [10, 20], 0.7, 2, onGround(drawRabbit)),
  animal("duck", 6, [4, 8], 0.7, 2.5, onGround(drawDuck)),
]
