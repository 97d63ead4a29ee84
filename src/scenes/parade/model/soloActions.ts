/*
 * Lists what a figure can do alone. The brain multiplies each score by the weight of the action's
 * drive, takes the best, and then calls update on every tick with the seconds since the start,
 * beginning with 0. The updates set speed and pose only; the brain clears head and arm when the
 * action ends, so an action need not tidy up after itself.
 */
import type { Drive, Neighbour } from "./brain"
import { type ParadeEntity, showEmote, stop, walk } from "./entity"

interface Situation {
  entity: ParadeEntity
  neighbour: Neighbour | undefined
}

export interface SoloAction {
  id: string
  duration: [least: number, most: number]
  cooldown: number
  drive: Drive
  score(situation: Situation): number
  update(situation: Situation, phase: number): void
}

export const SOLO_ACTIONS: SoloAction[] = [
  {
    id: "wander",
    duration: [2, 5],
    cooldown: 0,
    drive: "energy",
    score: () => 0.6,
    update: ({ entity }) => walk(entity, 1),
  },
  {
    id: "dash",
    duration: [0.6, 1.2],
    cooldown: 6,
    drive: "energy",
    // Shares its drive with wander, so the weight is equal for both: leaving the noise aside, dash
    // beats the 0.6 of wander once energy is above two thirds.
    score: ({ entity }) => 0.4 + 0.3 * entity.brain.drives.energy,
    update: ({ entity }) => walk(entity, 1.8),
  },
  {
    id: "turnAround",
    duration: [1.5, 3],
    cooldown: 8,
    drive: "curious",
    score: () => 0.35,
    update: ({ entity }, phase) => {
      // Turns only on the first call; without the check the figure would flip on every tick.
      if (phase === 0) entity.intent.facing = entity.intent.facing === 1 ? -1 : 1
      walk(entity, 1)
    },
  },
  {
    id: "loiter",
    duration: [2, 4],
    cooldown: 3,
    drive: "energy",
    score: () => 0.3,
    update: ({ entity }) => {
      walk(entity, 0.35)
      entity.armOverride = "holdPhone"
    },
  },
  {
    id: "stopAndLook",
    duration: [1.5, 3],
    cooldown: 4,
    drive: "curious",
    score: () => 0.5,
    update: ({ entity }, phase) => {
      stop(entity)
      // The two sines have different rates, so the head roams about and does not swing along one
      // line.
      entity.headOffsetX = 3 * entity.scale * Math.sin(2.5 * phase)
      entity.headOffsetY = -1.5 * entity.scale * Math.sin(1.8 * phase)
      entity.armOverride = "shieldEyes"
      showEmote(entity, "question", 1.4)
    },
  },
  {
    id: "freezeStare",
    duration: [1, 2.5],
    cooldown: 7,
    drive: "social",
    score: ({ neighbour }) => (neighbour ? 0.6 : 0.1),
    update: ({ entity, neighbour }) => {
      stop(entity)
      // Looks towards the neighbour on either side, and straight ahead if there is none or it
      // stands at the same x.
      entity.headOffsetX = 3 * entity.scale * Math.sign(neighbour?.dx ?? 0)
      entity.armOverride = "shieldEyes"
    },
  },
  {
    id: "talkToSelf",
    duration: [1.5, 3],
    cooldown: 8,
    drive: "mischief",
    score: () => 0.4,
    update: ({ entity }, phase) => {
      stop(entity)
      entity.armOverride = "wave"
      entity.headOffsetY = 0.6 * entity.scale * Math.sin(6 * phase)
      showEmote(entity, "note", 1.2)
    },
  },
  {
    id: "doubleTake",
    duration: [1.2, 1.8],
    cooldown: 9,
    drive: "curious",
    score: ({ neighbour }) => (neighbour ? 0.55 : 0.2),
    update: ({ entity }, phase) => {
      if (phase < 0.9) stop(entity)
      else walk(entity, 1)
      // The minus turns the head against the walking direction for 0.9 seconds, then it snaps back
      // as the figure walks on.
      entity.headOffsetX = phase < 0.9 ? -3 * entity.scale * entity.intent.facing : 0
    },
  },
]
