import type { LogicCatalogEntity } from "@/automation/flows"

/** A row of the device tree: its own entities, then the groups within it. */
export interface EntityGroup {
  id: string
  entities: LogicCatalogEntity[]
  subgroups: EntityGroup[]
}

const CATEGORIES = ["sensors", "relays", "analog", "setpoints"]
const FIRST_SUBCATEGORIES = ["co2", "fan", "light"]

export function groupEntities(entities: readonly LogicCatalogEntity[]): EntityGroup[] {
  return CATEGORIES.flatMap((id): EntityGroup[] => {
    const own = entities.filter((entity) => (entity.category ?? "sensors") === id)
    if (own.length === 0) return []
    return id === "setpoints"
      ? [{ id, entities: [], subgroups: setpointGroups(own) }]
      : [{ id, entities: own, subgroups: [] }]
  })
}

function setpointGroups(setpoints: readonly LogicCatalogEntity[]): EntityGroup[] {
  const subcategoryOf = (entity: LogicCatalogEntity) => entity.subcategory ?? "otros"
  const present = new Set(setpoints.map(subcategoryOf))
  const order = new Set([...FIRST_SUBCATEGORIES.filter((id) => present.has(id)), ...present])
  return [...order].map((id) => {
    const own = setpoints.filter((entity) => subcategoryOf(entity) === id)
    const advanced = own.filter((entity) => entity.advanced)
    return {
      id,
      entities: own.filter((entity) => !entity.advanced),
      subgroups:
        advanced.length > 0 ? [{ id: "avanzados", entities: advanced, subgroups: [] }] : [],
    }
  })
}

export function entityCount({ entities, subgroups }: EntityGroup): number {
  return subgroups.reduce((sum, group) => sum + entityCount(group), entities.length)
}
