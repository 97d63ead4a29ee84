/*
 * Turns an entity's intent into movement. stepParadeMotion eases the speed towards the target,
 * then derives facing, position, animation phases and state from the new speed, and marks the
 * figure as no longer alive once it is beyond the wings.
 */
import type { ParadeEntity } from "./entity"

/** The part of the bar in which a layer's figures can be seen. */
export interface Stage {
  left: number
  right: number
}

/** How far outside its stage a figure enters and leaves. */
export const WINGS = 100

export function stepParadeMotion(entity: ParadeEntity, dt: number, stage: Stage): void {
  const target = entity.intent.targetSpeed
  // Braking is twice as quick as speeding up: with dt 0.1, going from 20 to 0 gives 14, from 0 to
  // 20 gives 3.
  const rate = Math.abs(target) < Math.abs(entity.speed) ? 3 : 1.5
  entity.speed += (target - entity.speed) * Math.min(1, dt * rate)
  const pace = Math.abs(entity.speed)
  // Near standstill the sign of the speed says little, so the wish decides.
  entity.facing = pace > 0.3 ? (entity.speed > 0 ? 1 : -1) : entity.intent.facing
  entity.x += entity.speed * dt
  entity.phase += dt * entity.motionRate
  entity.wheelRot += pace * dt * 0.12
  entity.state = stateOf(pace, Math.abs(target))
  entity.lookPhase = entity.state === "looking" ? entity.lookPhase + dt : 0
  if (entity.emote) {
    entity.emote.ttl -= dt
    if (entity.emote.ttl <= 0) entity.emote = null
  }
  entity.alive = entity.x >= stage.left - WINGS && entity.x <= stage.right + WINGS
}

function stateOf(pace: number, target: number): ParadeEntity["state"] {
  if (pace < 0.3 && target < 0.3) return "looking"
  if (target < pace - 0.3) return "stopping"
  return pace < 0.9 * target ? "resuming" : "moving"
}
