/*
 * Runs the scenes that two or three figures share. On each update, free figures near each other
 * may start a gag, which locks their brains so that their solo actions wait; every running gag
 * then advances, and those past their duration are ended and dropped. The lock set in start and
 * released in end keeps a figure in one gag at a time.
 */
import { between, isCooling, type Neighbour } from "./brain"
import { type ParadeEntity, relax } from "./entity"
import { CONGA, PARADE_GAGS } from "./gags"

const REACH = 64

interface RunningGag {
  id: string
  cooldown: number
  duration: number
  phase: number
  participants: ParadeEntity[]
  update(phase: number): void
}

/** Starts the little scenes that figures play with each other, and ends them. */
export class GagRunner {
  private running: RunningGag[] = []

  private readonly random: () => number

  constructor(random: () => number) {
    this.random = random
  }

  update(
    entities: ParadeEntity[],
    neighbourOf: (entity: ParadeEntity) => Neighbour | undefined,
    dt: number,
  ): void {
    // start locks at once, so a figure paired early in this loop is skipped later in it and by the
    // conga.
    for (const entity of entities) this.tryPair(entity, neighbourOf(entity))
    this.tryConga(entities)
    for (const gag of this.running) {
      gag.phase += dt
      gag.update(gag.phase)
    }
    // Also when a participant has left meanwhile: the others go on with their own lives.
    for (const gag of this.running.filter(({ phase, duration }) => phase >= duration)) end(gag)
    // Must use the exact opposite of the condition above: a gag dropped without end would leave
    // its figures locked.
    this.running = this.running.filter(({ phase, duration }) => phase < duration)
  }

  private tryPair(entity: ParadeEntity, neighbour: Neighbour | undefined) {
    const { brain } = entity
    if (!neighbour || neighbour.dist > REACH || brain.locked) return
    const other = neighbour.entity
    if (other.brain.locked) return
    // Two drives of 0.5 give a chance of 0.55. The roll is repeated on each update while the two
    // stay close.
    if (this.random() > 0.3 + (0.5 * (brain.drives.social + brain.drives.mischief)) / 2) return
    if (entity.layer !== "ground" || other.layer !== "ground") return
    const candidates = PARADE_GAGS.filter(
      ({ id }) => !isCooling(brain, id) && !isCooling(other.brain, id),
    )
    // With no candidates the index is 0 and the gag undefined, so nothing starts.
    const gag = candidates[Math.floor(this.random() * candidates.length)]
    if (gag) this.start(gag, [entity, other], (phase) => gag.update(entity, other, phase))
  }

  private tryConga(entities: ParadeEntity[]) {
    const free = entities
      .filter(({ brain }) => !brain.locked && !isCooling(brain, CONGA.id))
      .sort((a, b) => a.x - b.x)
    for (let index = 0; index + 2 < free.length; index++) {
      const three = free.slice(index, index + 3)
      const [first, second, third] = three as [ParadeEntity, ParadeEntity, ParadeEntity]
      if (second.x - first.x > REACH || third.x - second.x > REACH) continue
      // Only the first close trio from the left gets a roll, and the loop ends whether or not it
      // succeeds. Later trios wait for another update.
      if (this.random() <= 0.5) this.start(CONGA, three, (phase) => CONGA.update(three, phase))
      return
    }
  }

  private start(
    terms: { id: string; cooldown: number; duration: [number, number] },
    participants: ParadeEntity[],
    update: (phase: number) => void,
  ) {
    for (const { brain } of participants) brain.locked = true
    const duration = between(terms.duration, this.random)
    // duration and update come after the spread because they replace the range and the unbound
    // update that terms may bring along.
    this.running.push({ ...terms, duration, phase: 0, participants, update })
  }
}

function end({ id, cooldown, participants }: RunningGag) {
  for (const entity of participants) {
    const { brain } = entity
    brain.locked = false
    // Solo actions keep their cooldowns in the same map, so an id used for both would block both.
    brain.cooldowns.set(id, cooldown)
    brain.mood = Math.min(1, brain.mood + 0.3)
    relax(entity)
  }
}
