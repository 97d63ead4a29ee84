/*
 * Supplies the names that figures carry and counts how often one was shown. The provider hands out
 * names in rotation, while the tracker follows entities by id: entering the middle of the stage
 * starts a view, and leaving it ends the view and reports it.
 */
import type { ParadeEntity } from "./entity"
import type { Stage } from "./motion"

export interface Ad {
  text: string
  id: string
}

export interface AdProvider {
  getNextAd(): Ad | undefined
}

const NAMES = [
  "LeafLoom",
  "MossMill",
  "DewDepot",
  "FernFolk",
  "SproutCo",
  "RootRiver",
  "GlowGrove",
  "MistMaker",
  "BudBakery",
  "SoilSong",
  "VineVilla",
  "PetalPost",
  "SunSocks",
  "PotParade",
  "SeedShip",
]

export class RotatingAdProvider implements AdProvider {
  private calls = 0

  getNextAd(): Ad {
    // The name uses the count before the increment and the id the count after it: the first call
    // gives LeafLoom with default-1, the sixteenth LeafLoom again with default-16.
    const text = NAMES[this.calls % NAMES.length]!
    this.calls++
    return { text, id: `default-${this.calls}` }
  }
}

export interface AdImpression {
  adConfig: Ad
  figureId: string
  entityId: number
  /** When the entity came into the middle of the stage. */
  timestamp: number
  durationMs: number
}

/** Counts each name once that was carried through the middle of the stage. */
export class ImpressionTracker {
  count = 0
  /**
   * Start times of the views in progress, by entity id. An id moves from here to counted when its
   * view closes and is then ignored, so ids must not be reused.
   */
  private readonly views = new Map<number, number>()
  private readonly counted = new Set<number>()

  private readonly onImpression: ((impression: AdImpression) => void) | undefined

  constructor(onImpression?: (impression: AdImpression) => void) {
    this.onImpression = onImpression
  }

  update(entity: ParadeEntity, { left, right }: Stage): void {
    if (!entity.adText || this.counted.has(entity.id)) return
    // A tenth is left out at either side: on a stage from 0 to 400 the middle is 40 to 360, edges
    // included.
    const margin = 0.1 * (right - left)
    const isInside = entity.x >= left + margin && entity.x <= right - margin
    if (!isInside) this.close(entity)
    else if (!this.views.has(entity.id)) this.views.set(entity.id, Date.now())
  }

  /** The entity has left the middle, or the stage. */
  close(entity: ParadeEntity): void {
    // Without a view in progress this does nothing, so it may be called for entities that did not
    // reach the middle, or twice. One removed while in the middle is counted only if its remover
    // calls this.
    const timestamp = this.views.get(entity.id)
    if (timestamp === undefined || !entity.adText) return
    this.views.delete(entity.id)
    this.counted.add(entity.id)
    this.count++
    this.onImpression?.({
      adConfig: { text: entity.adText, id: entity.adText },
      figureId: entity.figureId,
      entityId: entity.id,
      timestamp,
      durationMs: Date.now() - timestamp,
    })
  }
}
