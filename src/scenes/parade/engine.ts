/*
 * Keeps the list of figures on the stage and advances it one time step per `update`. A step may
 * first let a new figure in; then the figures think, shared gags are played, and motion carries
 * out what was decided. Impressions are followed right after each figure's motion, and those no
 * longer alive are dropped at the end. The brain, gag and motion functions work on the same entity
 * records, so the order of these passes matters. Randomness comes from one source, which makes a
 * run repeatable when it is given.
 */
import { PARADE_FIGURES } from "./figures"
import { drawEmote } from "./figures/emotes"
import type { ParadeFigure } from "./figures/figure"
import { type AdImpression, type AdProvider, ImpressionTracker } from "./model/ads"
import { between, createBrain, perceiveNeighbour, thinkParadeBrain } from "./model/brain"
import { colorsOfEntity, type ParadePalette } from "./model/colors"
import type { ParadeContext } from "./model/contexts"
import type { ParadeEntity, ParadeLayer } from "./model/entity"
import { GagRunner } from "./model/gagRunner"
import { type Stage, stepParadeMotion, WINGS } from "./model/motion"
import {
  layOutParticles,
  moveParticles,
  type SeasonalTheme,
  seasonalThemeOf,
  type ThemeParticle,
} from "./model/seasons"
import { chooseFigure, ParadeSpawner, type SpawnSettings } from "./model/spawner"

/** Suspends new figures while it is active. */
export interface AttentionController {
  isActive(): boolean
  update(dt: number, width: number): void
}

interface ParadeSetup {
  stageOf(layer: ParadeLayer): Stage
  spawn: SpawnSettings
  palette: ParadePalette
  adProvider: AdProvider
  context?: ParadeContext
  onSpawn?: (entity: ParadeEntity) => void
  onAdImpression?: (impression: AdImpression) => void
  attentionController?: AttentionController
  random?: () => number
  today?: Date
}

/**
 * Shared by all engines, so ids stay unique even when a stage is reopened with a new engine.
 */
let lastId = 0

/** Who is on the stage and what they do there; drawing is somebody else's. */
export class ParadeEngine {
  entities: ParadeEntity[] = []
  readonly theme: SeasonalTheme
  readonly particles: ThemeParticle[]
  readonly impressions: ImpressionTracker
  private context: ParadeContext | undefined
  private readonly setup: ParadeSetup
  private readonly random: () => number
  private readonly spawner: ParadeSpawner
  private readonly gags: GagRunner

  constructor(setup: ParadeSetup) {
    this.setup = setup
    this.random = setup.random ?? Math.random
    this.context = setup.context
    this.spawner = new ParadeSpawner(setup.spawn, this.random)
    this.gags = new GagRunner(this.random)
    this.impressions = new ImpressionTracker(setup.onAdImpression)
    this.theme = seasonalThemeOf(setup.today ?? new Date())
    this.particles = layOutParticles(this.theme, setup.stageOf("sky").right, this.random)
  }

  /** Counts for the figures that are yet to come. */
  setContext(context: ParadeContext | undefined): void {
    this.context = context
  }

  update(step: number): void {
    // Caps long gaps: after a pause of 2 s the parade goes on by 0.1 s instead of letting figures
    // leap ahead.
    const dt = Math.min(step, 0.1)
    const width = this.setup.stageOf("sky").right
    const attention = this.setup.attentionController
    // Read before the controller is updated, so a change that this update brings about affects
    // spawning from the next step on.
    const isSuspended = attention?.isActive() ?? false
    attention?.update(dt, width)
    // While suspended, `isDue` is not called and gets no `dt`.
    if (!isSuspended && this.spawner.isDue(this.entities.length, dt)) this.spawn()

    // Looked up for everyone before the first figure thinks, so that what one decides does not
    // alter whom a later one in the list perceives.
    const neighbours = new Map(
      this.entities.map((entity) => [entity, perceiveNeighbour(entity, this.entities)]),
    )
    for (const entity of this.entities) {
      thinkParadeBrain(entity, neighbours.get(entity), dt, this.random)
    }
    this.gags.update(this.entities, (entity) => neighbours.get(entity), dt)
    for (const entity of this.entities) {
      const stage = this.setup.stageOf(entity.layer)
      stepParadeMotion(entity, dt, stage)
      this.impressions.update(entity, stage)
      // The last moment at which a departed figure is still in the list; the filter below removes
      // it.
      if (!entity.alive) this.impressions.close(entity)
    }
    moveParticles(this.particles, dt, width, this.random)
    // Puts a new array in place, so callers have to read `entities` anew after each update.
    this.entities = this.entities.filter(({ alive }) => alive)
  }

  private spawn() {
    const figure = chooseFigure([...PARADE_FIGURES.values()], {
      context: this.context,
      theme: this.theme,
      isSkyTaken: this.entities.some(({ layer }) => layer === "sky"),
      random: this.random,
    })
    // When no figure is chosen, nobody enters this time.
    if (figure) this.enter(figure)
  }

  /**
   * Starts a figure just out of sight and walking inward. With a ground from 200 to 800 and a pace
   * of 10, one facing right starts at 200 - `WINGS` with speed 10, one facing left at 800 +
   * `WINGS` with speed -10.
   */
  enter(figure: ParadeFigure): ParadeEntity {
    const { setup, random } = this
    const { left, right } = setup.stageOf(figure.layer)
    const facing = random() > 0.5 ? 1 : -1
    const pace = between(figure.speedRange, random)
    const entity: ParadeEntity = {
      id: ++lastId,
      figureId: figure.id,
      layer: figure.layer,
      x: facing === 1 ? left - WINGS : right + WINGS,
      y: figure.layer === "sky" ? 8 + 10 * random() : 0,
      speed: pace * facing,
      originalSpeed: pace,
      facing,
      phase: 0,
      wheelRot: 0,
      scale: figure.scale,
      motionRate: figure.motionRate,
      state: "moving",
      lookPhase: 0,
      alive: true,
      adText: figure.hasAdPanel ? setup.adProvider.getNextAd()?.text : undefined,
      intent: { targetSpeed: pace * facing, facing },
      emote: null,
      headOffsetX: 0,
      headOffsetY: 0,
      armOverride: null,
      colors: colorsOfEntity(setup.palette, random),
      brain: createBrain(random),
    }
    this.entities.push(entity)
    setup.onSpawn?.(entity)
    return entity
  }
}

/**
 * An unknown `figureId` draws no figure, but the emote is still attempted.
 */
export function drawEntity(pen: CanvasRenderingContext2D, entity: ParadeEntity, groundY: number) {
  PARADE_FIGURES.get(entity.figureId)?.draw(pen, entity, groundY)
  drawEmote(pen, entity, groundY)
}
