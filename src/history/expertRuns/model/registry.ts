import type { ExpertDefinition } from "./definition"
import { PERIOD_SUMMARY_EXPERT } from "./periodSummary"

export interface ExpertRegistry {
  has(id: string): boolean
  get(id: string): ExpertDefinition
  list(): readonly ExpertDefinition[]
}

function createExpertRegistry(definitions: readonly ExpertDefinition[]): ExpertRegistry {
  const byId = new Map<string, ExpertDefinition>()
  for (const definition of definitions) {
    if (byId.has(definition.id)) throw new Error(`EXPERT_DUPLICATE_ID: ${definition.id}`)
    byId.set(definition.id, definition)
  }
  const all = Object.freeze([...definitions])
  return {
    has: (id) => byId.has(id),
    get(id) {
      const definition = byId.get(id)
      if (!definition) throw new Error(`EXPERT_UNKNOWN_ID: ${id}`)
      return definition
    },
    list: () => all,
  }
}

export const EXPERT_REGISTRY = createExpertRegistry([PERIOD_SUMMARY_EXPERT])
