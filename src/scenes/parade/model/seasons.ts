/*
 * Picks the theme for a date and moves its falling particles. seasonalThemeOf yields weights and
 * tags for the casting of figures; layOutParticles scatters a theme's particles over the width
 * once, and moveParticles then shifts the same objects in place and sends them round again.
 */
import type { FigureCategory } from "./contexts"

interface ThemeParticles {
  type: "hearts" | "dots"
  /** For each 100 px of width. */
  density: number
  speed: number
  opacity: number
}

export interface SeasonalTheme {
  id: string
  name: string
  /** Month and day, such as "12-10"; may lead over the year's end. */
  activeRange?: { start: string; end: string }
  categoryWeights?: Partial<Record<FigureCategory, number>>
  boostTags?: string[]
  suppressTags?: string[]
  particles?: ThemeParticles
}

const SEASONAL_THEMES: SeasonalTheme[] = []

const DEFAULT_THEME: SeasonalTheme = { id: "default", name: "Default" }

/**
 * "12-10" becomes 1210, so days compare as numbers in calendar order.
 */
const keyOf = (day: string) => {
  const [month = 0, date = 0] = day.split("-").map(Number)
  return month * 100 + date
}

export function seasonalThemeOf(date: Date, themes = SEASONAL_THEMES): SeasonalTheme {
  const today = (date.getMonth() + 1) * 100 + date.getDate()
  const isActive = ({ activeRange }: SeasonalTheme) => {
    if (!activeRange) return false
    const [start, end] = [keyOf(activeRange.start), keyOf(activeRange.end)]
    // From 1210 to 106 the start is the larger, so a day counts if it lies on either side of the
    // new year: 1231 and 101 do, 107 does not. Both ends are included.
    return start <= end ? start <= today && today <= end : today >= start || today <= end
  }
  // Where ranges overlap, the earlier theme in the list wins.
  return themes.find(isActive) ?? DEFAULT_THEME
}

export interface ThemeParticle {
  x: number
  y: number
  speed: number
  size: number
  drift: number
  rotation: number
  spin: number
}

const FALL = 200

export function layOutParticles(
  { particles }: SeasonalTheme,
  width: number,
  random: () => number,
): ThemeParticle[] {
  if (!particles) return []
  // Rounded down: 320 px at a density of 2 gives 6.
  return Array.from({ length: Math.floor((width / 100) * particles.density) }, () => ({
    x: width * random(),
    y: FALL * random(),
    speed: particles.speed * (0.7 + 0.6 * random()),
    size: 1.5 + 1.5 * random(),
    drift: -5 + 10 * random(),
    rotation: 2 * Math.PI * random(),
    spin: -1 + 2 * random(),
  }))
}

export function moveParticles(
  particles: ThemeParticle[],
  dt: number,
  width: number,
  random: () => number,
): void {
  for (const particle of particles) {
    particle.y += particle.speed * dt
    particle.x += particle.drift * dt
    particle.rotation += particle.spin * dt
    if (particle.y > FALL) {
      // Starts just above the top edge at a new x, so it slides in and does not repeat its old
      // path.
      particle.y = -particle.size
      particle.x = width * random()
    }
    // Drifting out at one side brings it back at the other; the 10 px margin hides the jump.
    if (particle.x < -10) particle.x = width + 10
    else if (particle.x > width + 10) particle.x = -10
  }
}
