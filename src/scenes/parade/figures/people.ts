/*
 * Draws the walking people and lists them with their speeds and weights. A single sine of the
 * entity's phase drives legs, arms, bob and stick together, and liveliness scales it down to
 * nothing for somebody who stands and looks. The people differ just in the measures of their
 * PersonLook, which person binds into the draw function. Upwards is negative y, with the ground at
 * 0.
 */
import { oval, type Pen } from "@/scenes/pen"
import type { ArmPose, ParadeEntity } from "../model/entity"
import { limb, onGround, type ParadeFigure } from "./figure"

/**
 * Lengths are in the figure's own measure. The torso is a line width, and a swing is how far a
 * foot or hand gets from the middle at full stride.
 */
interface PersonLook {
  head?: [rx: number, ry: number]
  torso?: number
  legSwing?: number
  armSwing?: number
  bob?: number
  /** How far the head is ahead of the hips. */
  lean?: number
  stick?: boolean
  hair?: boolean
}

function drawPersonFigure(pen: Pen, entity: ParadeEntity, look: PersonLook = {}): void {
  const { head = [3.5, 4.2], torso = 4, legSwing = 5, armSwing = 4, lean = 0 } = look
  const stride = Math.sin(2 * Math.PI * entity.phase) * liveliness(entity)
  // The body is highest when the legs are furthest apart and lowest as they pass: for the runner a
  // full stride lifts the hips from -14 to -16.5.
  const bob = -Math.abs(stride) * (look.bob ?? 1)
  const [shoulder, hip] = [-25 + bob, -14 + bob]
  const chest = 0.7 * lean
  // Dividing by scale and multiplying by facing cancels what placed applies, so the offset stays
  // in stage units: an offset of 2 at scale 0.5 facing left becomes -4 here and 2 again on the
  // stage.
  const headX = lean + (entity.headOffsetX * entity.facing) / entity.scale
  const headY = -34 + bob + entity.headOffsetY / entity.scale

  drawLegs(pen, entity, hip, stride * legSwing)
  limb(pen, torso, [chest, shoulder], [0, hip])
  limb(pen, 2, [headX, headY + 3], [chest, shoulder])
  drawPersonArms(pen, entity, chest, shoulder, stride * armSwing)
  oval(pen, headX, headY, ...head)
  if (look.hair) {
    pen.lineWidth = 2
    pen.beginPath()
    pen.moveTo(headX - 0.5, headY - 3.6)
    pen.quadraticCurveTo(headX - 5, headY - 2.5, headX - 4.2, headY + 5.5)
    pen.stroke()
  }
  // The tip moves twice as far as the grip: with an arm swing of 4, a full stride puts the grip at
  // x 6 and the tip at x 9.
  if (look.stick) limb(pen, 1.5, [4 + 0.5 * stride * armSwing, -15], [5 + stride * armSwing, 0])
}

/** Full strides while moving; smaller ones on the way to a stand and out of it. */
function liveliness({ state, speed, originalSpeed }: ParadeEntity): number {
  if (state === "looking") return 0
  if (state === "moving") return 1
  // Speed 4 out of an original 8 gives half strides. An original speed of 0 is replaced by 10,
  // which avoids dividing by zero.
  return Math.min(1, Math.abs(speed / (originalSpeed || 10)))
}

function drawLegs(pen: Pen, { state }: ParadeEntity, hip: number, swing: number) {
  if (state === "looking") {
    for (const side of [-1, 1]) limb(pen, 2.5, [0, hip], [side * 2.4, -1], [side * 2.4 + 2, -1])
    return
  }
  pen.lineWidth = 2.5
  // Both legs start at the hip and mirror each other, so at a swing of 5 the feet are at 5 and -5.
  for (const step of [swing, -swing]) {
    // The leg that comes forward bends and lifts its foot.
    const lift = step > 0 ? 0 : 0.25 * Math.abs(step)
    pen.beginPath()
    pen.moveTo(0, hip)
    pen.quadraticCurveTo(0.4 * step + 1.6, 0.5 * hip, step, -1 - lift)
    pen.lineTo(step + 2, -1 - 0.6 * lift)
    pen.stroke()
  }
}

type Arm = [x: number, y: number][]

// From the shoulder over the elbow to the hand.
const HANGING: Arm = [
  [-2.5, 7],
  [-2, 13],
]
/**
 * Offsets from the shoulder, elbow first and then hand, with negative y above the shoulder. A new
 * ArmPose needs an entry here before this type checks.
 */
const ARMS: Record<ArmPose, [Arm, Arm]> = {
  shieldEyes: [
    HANGING,
    [
      [6, -3],
      [3.6, -10],
    ],
  ],
  wave: [
    HANGING,
    [
      [5.5, -3],
      [6.5, -10],
    ],
  ],
  scratchHead: [
    HANGING,
    [
      [-6, -3],
      [-3.6, -9],
    ],
  ],
  holdPhone: [
    [
      [-1, 6],
      [3, 6],
    ],
    [
      [1.5, 7],
      [5.5, 4],
    ],
  ],
  armsUp: [
    [
      [-5, -4],
      [-4, -12],
    ],
    [
      [5, -4],
      [4, -12],
    ],
  ],
}

function drawPersonArms(
  pen: Pen,
  { armOverride }: ParadeEntity,
  x: number,
  y: number,
  swing: number,
) {
  const swinging = (side: number): Arm => [
    [0.4 * side - 0.8, 7],
    [side, 13],
  ]
  // A pose replaces both arms, so neither swings while it lasts. Otherwise they get opposite signs
  // and swing against each other.
  const arms = armOverride ? ARMS[armOverride] : [swinging(swing), swinging(-swing)]
  for (const arm of arms) {
    limb(pen, 2, [x, y], ...arm.map(([dx, dy]): [number, number] => [x + dx, y + dy]))
  }
}

const person = (
  id: string,
  spawnWeight: number,
  speedRange: [number, number],
  scale: number,
  motionRate: number,
  look: PersonLook,
): ParadeFigure => ({
  id,
  category: "people",
  tags: [],
  hasAdPanel: false,
  speedRange,
  scale,
  motionRate,
  layer: "ground",
  spawnWeight,
  draw: onGround((pen, entity) => drawPersonFigure(pen, entity, look)),
})

export const PEOPLE: ParadeFigure[] = [
  person("man", 20, [6, 12], 1, 1.4, {}),
  person("woman", 18, [6, 11], 0.92, 1.4, { torso: 3.5, hair: true }),
  person("child", 10, [8, 14], 0.65, 2, { head: [4, 4.5], bob: 1.5 }),
  person("runner", 6, [18, 30], 0.95, 3, { lean: 4, legSwing: 10, armSwing: 8, bob: 2.5 }),
  person("elder", 5, [3, 6], 0.9, 1, { legSwing: 3, stick: true }),
  {
    ...person("couple", 8, [5, 9], 0.95, 1.2, {}),
    // Must come after the spread, since it replaces the single person's draw.
    draw: (pen, entity, groundY) => {
      // A shallow copy, so the entity itself keeps its x and phase. The second walks 8 stage units
      // ahead, and half a phase turns the sine's sign, so the two step in opposition.
      const second = { ...entity, x: entity.x + 8 * entity.facing, phase: entity.phase + 0.5 }
      onGround((pen, entity) => drawPersonFigure(pen, entity))(pen, entity, groundY)
      onGround((pen, entity) => drawPersonFigure(pen, entity, { torso: 3.5, hair: true }))(
        pen,
        second,
        groundY,
      )
    },
  },
]
