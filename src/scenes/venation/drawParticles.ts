/*
 * Paints the five kinds of particles for one moment `t`, without changing them. `living` turns
 * each particle's age into a share of its lifespan and drops those outside 0 to 1; the loops
 * derive length, position, radius and opacity from it.
 */
import { disc, ink, line, type Pen } from "@/scenes/pen"
import { plainColor, type VenationColors } from "./colors"
import { pointAlong, type VenationParticles } from "./model/particles"

/** Rises until `from`, stays until `to`, and fades. */
const life = (share: number, from: number, to: number) => {
  // From 0.2 to 0.8, a share of 0.1 gives 0.5, and so does 0.9.
  if (share < from) return share / from
  return share < to ? 1 : Math.max(0, (1 - share) / (1 - to))
}

export function drawVenationParticles(
  pen: Pen,
  particles: VenationParticles,
  colors: VenationColors,
  t: number,
): void {
  // A restarted effect has a clock that is younger than some of its particles.
  const living = <Particle extends { bornAt: number; lifespan: number }>(pool: Particle[]) =>
    pool
      .map((particle) => ({ ...particle, share: (t - particle.bornAt) / particle.lifespan }))
      .filter(({ share }) => share >= 0 && share <= 1)

  pen.lineCap = "round"
  for (const { x0, y0, angle, maxLength, thickness, share } of living(particles.ephemerals)) {
    // Reaches its full length after 30% of its life, just when `life` has reached full strength.
    const length = maxLength * Math.min(1, share / 0.3)
    ink(pen, plainColor(colors, 0.05 * life(share, 0.3, 0.7)), thickness)
    line(pen, x0, y0, x0 + length * Math.cos(angle), y0 + length * Math.sin(angle))
  }
  const lightness = colors.isDark ? 62 : 45
  for (const { vein, progress, hue, share, lifespan } of living(particles.travelers)) {
    const age = share * lifespan
    // Rises during the first unit of time and fades during the last two, however long the life is:
    // of 10, age 9 gives 0.5.
    const alpha = Math.max(0, Math.min(1, age, (lifespan - age) / 2))
    const head = pointAlong(vein, progress)
    // The tail starts 5% of the vein behind, so near the root there is none yet.
    if (progress > 0.05) {
      const tail = pointAlong(vein, progress - 0.05)
      ink(pen, `hsla(${hue}, 70%, ${lightness}%, ${0.15 * alpha})`, 0.8)
      line(pen, tail.x, tail.y, head.x, head.y)
    }
    disc(pen, head.x, head.y, 1.8, `hsla(${hue}, 70%, ${lightness}%, ${0.5 * alpha})`)
  }
  for (const { x, y, share } of living(particles.motes)) {
    disc(pen, x, y, 0.8, plainColor(colors, 0.04 * life(share, 0.2, 0.8)))
  }
  for (const { x, y, maxR, share } of living(particles.blooms)) {
    // The radius swells to `maxR` at half of its life and shrinks back to nothing.
    disc(pen, x, y, maxR * Math.sin(Math.PI * share), plainColor(colors, 0.08))
  }
  const [saturation, outer, core] = colors.isDark ? [65, 70, 80] : [75, 60, 75]
  for (const { vein, share } of living(particles.sapPulses)) {
    // The share of life is also the place on the vein, so a pulse runs its whole length in one
    // lifespan.
    const { x, y } = pointAlong(vein, share)
    const alpha = 0.4 * life(share, 0.1, 0.9)
    disc(pen, x, y, 3, `hsla(48, ${saturation}%, ${outer}%, ${alpha})`)
    disc(pen, x, y, 1.4, `hsla(48, ${saturation}%, ${core}%, ${0.6 * alpha})`)
  }
}
