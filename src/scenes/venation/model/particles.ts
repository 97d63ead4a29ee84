import type { Vein, Venation } from "./veins"

interface Mortal {
  bornAt: number
  lifespan: number
}

interface Ephemeral extends Mortal {
  x0: number
  y0: number
  angle: number
  maxLength: number
  thickness: number
}

interface Traveler extends Mortal {
  vein: Vein
  progress: number
  speed: number
  hue: number
}

interface Mote extends Mortal {
  x: number
  y: number
  vx: number
  vy: number
}

interface Bloom extends Mortal {
  x: number
  y: number
  maxR: number
}

interface SapPulse extends Mortal {
  vein: Vein
}

export interface VenationParticles {
  ephemerals: Ephemeral[]
  travelers: Traveler[]
  motes: Mote[]
  blooms: Bloom[]
  sapPulses: SapPulse[]
}

export const createParticles = (): VenationParticles => ({
  ephemerals: [],
  travelers: [],
  motes: [],
  blooms: [],
  sapPulses: [],
})

interface Moment {
  t: number
  /** Seconds since the previous frame. */
  step: number
  random: () => number
}

export function updateVenationParticles(
  particles: VenationParticles,
  leaf: Venation,
  { t, step, random }: Moment,
): void {
  const rhythm = (phase: number) =>
    Math.max(0.2, 1 + 0.7 * Math.sin((2 * Math.PI * t) / 180 + phase))
  const pick = <Item>(list: Item[]) => list[Math.floor(random() * list.length)]

  // A full pool draws no number, so that every start shows the same particles.
  function grow<Particle>(
    pool: Particle[],
    most: number,
    chance: number,
    make: () => Particle | undefined,
  ) {
    if (pool.length >= most || random() >= chance) return
    const born = make()
    if (born) pool.push(born)
  }

  grow(particles.ephemerals, 5, (step * rhythm(0)) / 5, () => {
    const segment = pick(pick(leaf.secondaries)?.segments ?? [])
    if (!segment) return
    const { x, y, nx, ny } = segment
    const side = random() > 0.5 ? Math.PI / 2 : -Math.PI / 2
    return {
      x0: nx,
      y0: ny,
      angle: Math.atan2(ny - y, nx - x) + side + (random() - 0.5) * 0.6,
      maxLength: 8 + 16 * random(),
      bornAt: t,
      lifespan: 1.5 + 2.5 * random(),
      thickness: 0.3 + 0.3 * random(),
    }
  })
  grow(particles.travelers, 2, (step * rhythm(1.3)) / 40, () => {
    const vein = pick(leaf.secondaries)
    if (!vein || vein.segments.length < 3) return
    const speed = 0.05 + 0.08 * random()
    return { vein, progress: 0, speed, bornAt: t, lifespan: 25, hue: (350 + 40 * random()) % 360 }
  })
  grow(particles.motes, 3, (step * rhythm(2.7)) / 10, () => {
    const speed = 10 + 20 * random()
    const direction = 2 * Math.PI * random()
    return {
      vx: speed * Math.cos(direction),
      vy: speed * Math.sin(direction),
      x: leaf.width * random(),
      y: leaf.height * random(),
      bornAt: t,
      lifespan: 4 + 6 * random(),
    }
  })
  grow(particles.blooms, 2, step / 35, () => {
    const root = pick(leaf.secondaries)?.segments[0]
    return root && { x: root.x, y: root.y, bornAt: t, lifespan: 1.5, maxR: 3 + 2 * random() }
  })
  grow(particles.sapPulses, 1, step / 90, () =>
    leaf.midrib.segments.length < 4 ? undefined : { vein: leaf.midrib, bornAt: t, lifespan: 1.2 },
  )

  age(particles, t)
  for (const traveler of particles.travelers) {
    traveler.progress = Math.min(1, traveler.progress + traveler.speed * step)
  }
  for (const mote of particles.motes) {
    mote.x += mote.vx * step
    mote.y += mote.vy * step
  }
}

function age(particles: VenationParticles, t: number) {
  const living = <Particle extends Mortal>(pool: Particle[]) =>
    pool.filter(({ bornAt, lifespan }) => t - bornAt < lifespan)
  particles.ephemerals = living(particles.ephemerals)
  particles.travelers = living(particles.travelers)
  particles.motes = living(particles.motes)
  particles.blooms = living(particles.blooms)
  particles.sapPulses = living(particles.sapPulses)
}

/** The point at a share of the vein's way. */
export function pointAlong({ segments }: Vein, share: number): { x: number; y: number } {
  const reached = share * (segments.length - 1)
  const index = Math.min(Math.floor(reached), segments.length - 1)
  const { x, y, nx, ny } = segments[index]!
  const part = reached - index
  return { x: x + (nx - x) * part, y: y + (ny - y) * part }
}
