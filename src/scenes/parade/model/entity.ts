import type { BannerCloth } from "./bannerCloth"
import type { ParadeBrain } from "./brain"
import type { EntityColors } from "./colors"

export type ParadeLayer = "ground" | "sky"
export type ArmPose = "shieldEyes" | "wave" | "scratchHead" | "holdPhone" | "armsUp"
export type EmoteId = "heart" | "note" | "sweat" | "idea" | "question" | "exclaim" | "sleep"

/** One figure on the stage, in CSS pixels from the bar's left edge. */
export interface ParadeEntity {
  id: number
  figureId: string
  layer: ParadeLayer
  x: number
  y: number
  /** Pixels per second, positive to the right. */
  speed: number
  originalSpeed: number
  facing: 1 | -1
  phase: number
  wheelRot: number
  scale: number
  motionRate: number
  state: "moving" | "stopping" | "resuming" | "looking"
  lookPhase: number
  alive: boolean
  adText?: string
  /** What its action or gag wants; the motion follows. */
  intent: { targetSpeed: number; facing: 1 | -1 }
  emote: { id: EmoteId; ttl: number } | null
  headOffsetX: number
  headOffsetY: number
  armOverride: ArmPose | null
  colors: EntityColors
  brain: ParadeBrain
  cloth?: BannerCloth
}

const cruiseOf = (entity: ParadeEntity) => Math.abs(entity.originalSpeed) || 10

export function walk(entity: ParadeEntity, pace: number): void {
  entity.intent.targetSpeed = entity.intent.facing * cruiseOf(entity) * pace
}

export function stop(entity: ParadeEntity): void {
  entity.intent.targetSpeed = 0
}

/** An entity shows one emote at a time. */
export function showEmote(entity: ParadeEntity, id: EmoteId, ttl: number): void {
  entity.emote ??= { id, ttl }
}

export function relax(entity: ParadeEntity): void {
  entity.headOffsetX = 0
  entity.headOffsetY = 0
  entity.armOverride = null
}
