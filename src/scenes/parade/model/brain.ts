/*
 * Chooses and runs what a figure does on its own. thinkParadeBrain is called with the time passed:
 * it either picks a solo action by score or advances the current one, and once that has run its
 * duration it starts the cooldown and clears the pose. Actions only write wishes and poses to the
 * entity. While a gag holds the lock, none of this happens.
 */
import { type ParadeEntity, relax } from "./entity"
import { SOLO_ACTIONS, type SoloAction } from "./soloActions"

export type Drive = "social" | "curious" | "energy" | "mischief"

export interface ParadeBrain {
  drives: Record<Drive, number>
  /** From -1 to 1. */
  mood: number
  action: { definition: SoloAction; phase: number; duration: number } | null
  /** Seconds left until an action or gag may come again. */
  cooldowns: Map<string, number>
  /** Takes part in a gag: its own action waits. */
  locked: boolean
}

export interface Neighbour {
  entity: ParadeEntity
  dx: number
  dist: number
}

type Random = () => number

export const between = ([least, most]: readonly [number, number], random: Random) =>
  least + (most - least) * random()

export const createBrain = (random: Random): ParadeBrain => ({
  drives: { social: random(), curious: random(), energy: random(), mischief: random() },
  mood: -0.2 + 0.6 * random(),
  action: null,
  cooldowns: new Map(),
  locked: false,
})

/** The closest other entity on the same layer within sight. */
export function perceiveNeighbour(
  entity: ParadeEntity,
  entities: ParadeEntity[],
): Neighbour | undefined {
  // filter makes a new array, so the sort leaves the caller's order alone.
  return entities
    .filter((other) => other !== entity && other.layer === entity.layer)
    .map((other) => ({
      entity: other,
      dx: other.x - entity.x,
      dist: Math.abs(other.x - entity.x),
    }))
    .filter(({ dist }) => dist <= 140)
    .sort((a, b) => a.dist - b.dist)[0]
}

export const isCooling = ({ cooldowns }: ParadeBrain, id: string) => (cooldowns.get(id) ?? 0) > 0

export function thinkParadeBrain(
  entity: ParadeEntity,
  neighbour: Neighbour | undefined,
  dt: number,
  random: Random,
): void {
  const { brain } = entity
  // Returning this early also freezes mood, cooldowns and the phase of the current action until
  // the gag unlocks the brain.
  if (brain.locked) return
  // Mood fades towards 0; the cap keeps a long dt from pushing it past 0 to the other sign.
  brain.mood -= brain.mood * Math.min(1, 0.3 * dt)
  for (const [id, left] of brain.cooldowns) brain.cooldowns.set(id, Math.max(0, left - dt))

  if (!brain.action) {
    const definition = chooseAction(entity, neighbour, random)
    brain.action = { definition, phase: 0, duration: between(definition.duration, random) }
    // The only call with phase exactly 0, which actions can use for a one-time start.
    definition.update({ entity, neighbour }, 0)
    return
  }
  const { action } = brain
  action.phase += dt
  action.definition.update({ entity, neighbour }, action.phase)
  if (action.phase < action.duration) return
  brain.cooldowns.set(action.definition.id, action.definition.cooldown)
  brain.action = null
  relax(entity)
}

function chooseAction(
  entity: ParadeEntity,
  neighbour: Neighbour | undefined,
  random: Random,
): SoloAction {
  const { brain } = entity
  // The first action is the fallback if every one is cooling.
  let best = { action: SOLO_ACTIONS[0]!, score: Number.NEGATIVE_INFINITY }
  for (const action of SOLO_ACTIONS) {
    if (isCooling(brain, action.id)) continue
    const isLively = action.drive === "energy" || action.drive === "mischief"
    // Mood shifts lively drives by up to 0.2: a drive of 0.1 at mood -1 would be -0.1 and is held
    // at 0, since a negative weight would turn the ranking round.
    const weight = Math.max(0, brain.drives[action.drive] + (isLively ? 0.2 * brain.mood : 0))
    // The noise of up to 0.175 either way lets a close runner-up win at times.
    const score = action.score({ entity, neighbour }) * weight + (random() - 0.5) * 0.35
    if (score > best.score) best = { action, score }
  }
  return best.action
}
