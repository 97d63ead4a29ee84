export { deviceEntities, exitOf, nameEntities } from "./model/entities"
export { entityToNode } from "./model/entityNode"
export { type EntityGroup, entityCount, groupEntities } from "./model/groups"
