/*
 * Holds the shared scenes as data: how long each lasts, how long it rests, and an update that runs
 * on every tick with the seconds since its start. An update writes only intents, head offsets, arm
 * poses and emotes, and the movement follows from the intents elsewhere. Since it runs again and
 * again, it must give the same result when repeated; showEmote helps by leaving an emote that is
 * still showing untouched.
 */
import { type ParadeEntity, showEmote, stop, walk } from "./entity"

interface GagTerms {
  id: string
  duration: [least: number, most: number]
  cooldown: number
}

export interface PairGag extends GagTerms {
  update(first: ParadeEntity, second: ParadeEntity, phase: number): void
}

export interface GroupGag extends GagTerms {
  update(participants: ParadeEntity[], phase: number): void
}

function faceEachOther(first: ParadeEntity, second: ParadeEntity) {
  // At the same x the first counts as the left one, so the two still get opposite directions.
  const isLeft = first.x <= second.x
  first.intent.facing = isLeft ? 1 : -1
  second.intent.facing = isLeft ? -1 : 1
}

function meet(first: ParadeEntity, second: ParadeEntity) {
  faceEachOther(first, second)
  stop(first)
  stop(second)
}

/** For two on the ground. */
export const PARADE_GAGS: PairGag[] = [
  {
    id: "highFive",
    duration: [1.2, 1.8],
    cooldown: 8,
    update(first, second, phase) {
      meet(first, second)
      for (const entity of [first, second]) {
        entity.armOverride = "armsUp"
        if (phase > 0.5) showEmote(entity, "exclaim", 0.6)
      }
    },
  },
  {
    id: "danceOff",
    duration: [2, 3],
    cooldown: 12,
    update(first, second, phase) {
      meet(first, second)
      // One nod takes about 0.8 seconds. The second figure gets the opposite sign, so one head is
      // down while the other is up.
      const nod = 2 * first.scale * Math.sin(8 * phase)
      first.headOffsetY = nod
      second.headOffsetY = -nod
      for (const entity of [first, second]) {
        entity.armOverride = "wave"
        if (phase > 0.3) showEmote(entity, "note", 0.7)
      }
    },
  },
  {
    id: "chase",
    duration: [1.5, 2.5],
    cooldown: 10,
    update(first, second) {
      // Points from the first to the second, so the second flees ahead. It is worked out anew each
      // tick: if the first overtakes, both turn round.
      const direction = second.x < first.x ? -1 : 1
      first.intent.facing = direction
      second.intent.facing = direction
      walk(first, 1.6)
      walk(second, 1.4)
      showEmote(first, "exclaim", 0.6)
      showEmote(second, "sweat", 0.6)
    },
  },
  {
    id: "copycat",
    duration: [1.5, 2.5],
    cooldown: 11,
    update(first, second) {
      stop(first)
      stop(second)
      first.armOverride = "wave"
      // Both are read from the first after its arm is set, so the second copies the wave and
      // whatever head offset the first already has.
      second.armOverride = first.armOverride
      second.headOffsetX = first.headOffsetX
      showEmote(second, "idea", 0.7)
    },
  },
  {
    id: "startle",
    duration: [1.4, 2],
    cooldown: 12,
    update(first, second, phase) {
      stop(second)
      // The first creeps up at half pace for 0.6 seconds while the second stands still; only then
      // come the jolt and the emotes.
      if (phase < 0.6) {
        first.intent.facing = second.x < first.x ? -1 : 1
        walk(first, 0.5)
        return
      }
      stop(first)
      second.headOffsetY = -6 * second.scale
      showEmote(second, "exclaim", 0.8)
      showEmote(first, "note", 0.8)
    },
  },
  {
    id: "gossip",
    duration: [2, 3],
    cooldown: 13,
    update(first, second) {
      meet(first, second)
      for (const entity of [first, second]) {
        // Relies on meet having set the facing in this same tick, so that each head leans towards
        // the other.
        entity.headOffsetX = 2 * entity.scale * entity.intent.facing
        showEmote(entity, "heart", 1)
      }
    },
  },
  {
    id: "bumpApology",
    duration: [1.2, 1.8],
    cooldown: 9,
    update(first, second, phase) {
      meet(first, second)
      for (const entity of [first, second]) {
        if (phase >= 0.4) {
          // meet turns the two towards each other at the start of every tick, so this flip always
          // ends with them facing apart. Without that reset the direction would alternate from
          // tick to tick.
          entity.intent.facing = entity.intent.facing === 1 ? -1 : 1
          walk(entity, 0.6)
        }
        showEmote(entity, "sweat", 0.7)
      }
    },
  },
  {
    id: "race",
    duration: [1.5, 2.5],
    cooldown: 11,
    update(first, second) {
      // The first sets the direction, and each runs at 1.8 times its own cruising speed, so the
      // naturally faster one gains ground.
      second.intent.facing = first.intent.facing
      walk(first, 1.8)
      walk(second, 1.8)
      showEmote(first, "exclaim", 0.5)
    },
  },
  {
    id: "stareDown",
    duration: [1.5, 2.5],
    cooldown: 10,
    update(first, second, phase) {
      meet(first, second)
      if (phase <= 0.8) return
      showEmote(first, "exclaim", 0.5)
      showEmote(second, "exclaim", 0.5)
    },
  },
]

export const CONGA: GroupGag = {
  id: "conga",
  duration: [2.5, 4],
  cooldown: 18,
  update(participants, phase) {
    // The runner passes the three sorted by x, so the leftmost one decides where the line goes.
    const facing = participants[0]?.intent.facing ?? 1
    participants.forEach((entity, index) => {
      entity.intent.facing = facing
      walk(entity, 0.7)
      // Adding the index shifts each head by one radian, which makes the bobbing run along the
      // line like a wave.
      entity.headOffsetY = 2 * entity.scale * Math.sin(6 * phase + index)
      entity.armOverride = "armsUp"
      showEmote(entity, "note", 0.8)
    })
  },
}
