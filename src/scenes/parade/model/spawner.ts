/*
 * Decides when a new figure appears and which one. ParadeSpawner counts time and answers isDue;
 * chooseFigure then draws from the candidates by weight, with weightOf combining the figure's own
 * weight with context and season. Randomness is passed in, so a fixed source makes the outcome
 * repeatable.
 */
import { between } from "./brain"
import type { FigureCategory, ParadeContext } from "./contexts"
import type { ParadeLayer } from "./entity"
import type { SeasonalTheme } from "./seasons"

export interface SpawnSettings {
  /** Seconds between two figures. */
  intervalRange: [least: number, most: number]
  maxEntities: number
  initialDelay: number
}

export const SPAWN_DEFAULTS: SpawnSettings = {
  intervalRange: [30, 60],
  maxEntities: 1,
  initialDelay: 3,
}

/** Says when the next figure is due. */
export class ParadeSpawner {
  private timer = 0
  private interval: number
  private delay: number
  private readonly settings: SpawnSettings
  private readonly random: () => number

  constructor(settings: SpawnSettings, random: () => number) {
    this.settings = settings
    this.random = random
    this.interval = between(settings.intervalRange, random)
    this.delay = settings.initialDelay
  }

  isDue(onStage: number, dt: number): boolean {
    // Time spent on the delay does not count towards the interval, so with the defaults the first
    // figure comes after about 33 to 63 seconds.
    if (this.delay > 0) {
      this.delay -= dt
      return false
    }
    this.timer += dt
    // The timer runs on while the stage is full, so once the interval is over the next figure is
    // due as soon as there is room.
    if (this.timer < this.interval || onStage >= this.settings.maxEntities) return false
    this.timer = 0
    this.interval = between(this.settings.intervalRange, this.random)
    return true
  }
}

export interface Candidate {
  id: string
  category: FigureCategory
  tags: string[]
  layer: ParadeLayer
  spawnWeight: number
}

interface Casting {
  context: ParadeContext | undefined
  theme: SeasonalTheme
  /** One figure at a time has the sky for itself. */
  isSkyTaken: boolean
  random: () => number
}

const SKY_SHARE = 0.12

export function chooseFigure<Figure extends Candidate>(
  figures: Figure[],
  casting: Casting,
): Figure | undefined {
  const weighted = figures.map((figure) => ({ figure, weight: weightOf(figure, casting) }))
  const { random, isSkyTaken } = casting
  const ofLayer = (layer: ParadeLayer) => weighted.filter(({ figure }) => figure.layer === layer)
  const hasSky = !isSkyTaken && ofLayer("sky").some(({ weight }) => weight > 0)
  // The sky gets its 12 percent whatever its weights add up to; they matter only between sky
  // figures.
  const layer = hasSky && random() < SKY_SHARE ? ofLayer("sky") : ofLayer("ground")
  const choice = layer.length > 0 ? layer : weighted

  const sum = choice.reduce((total, { weight }) => total + weight, 0)
  if (sum <= 0) return
  // Walks along the weights: for 1 and 3 a roll of 0.5 starts at 2, the first leaves 1, the second
  // -2 and is chosen.
  let left = random() * sum
  const chosen = choice.find(({ weight }) => {
    left -= weight
    // A roll of 0 would otherwise pick a leading figure of weight 0.
    return weight > 0 && left <= 0
  })
  // Rounding can leave a tiny rest above 0 after the last figure.
  return (chosen ?? choice.at(-1))?.figure
}

export function weightOf(
  { id, category, tags, spawnWeight }: Candidate,
  { context, theme }: Pick<Casting, "context" | "theme">,
): number {
  // Suppressing wins over boosting when a figure has tags of both kinds.
  if (tags.some((tag) => theme.suppressTags?.includes(tag))) return 0
  const isBoosted = tags.some((tag) => theme.boostTags?.includes(tag))
  return (
    spawnWeight *
    (context?.categoryWeights?.[category] ?? 1) *
    (context?.figureWeights?.[id] ?? 1) *
    (theme.categoryWeights?.[category] ?? 1) *
    (isBoosted ? 3 : 1)
  )
}
