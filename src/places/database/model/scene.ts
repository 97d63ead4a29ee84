export interface ObjectLabel {
  objectId: string
  prefix: string
  seq: number
  label: string
}

export interface LabelCounter {
  prefix: string
  maxSeq: number
}

export interface RoomConnection {
  id: string
  fromObjectId: string
  fromPort: string
  toObjectId: string
  toPort: string
}

export interface MyListItem {
  slug: string
  quantity: number
}

export interface RoomScene {
  labels: ObjectLabel[]
  counters: LabelCounter[]
  connections: RoomConnection[]
  /** Labels of objects that are not in the layout, kept for their return. */
  retired: ObjectLabel[]
  retiredConnections: RoomConnection[]
  /** Without it, saving leaves the stored list as it is. */
  myList?: MyListItem[]
  /** Only on save: connections the grower removed. */
  deletedConnections?: string[]
}

export const EMPTY_ROOM_SCENE: RoomScene = {
  labels: [],
  counters: [],
  connections: [],
  retired: [],
  retiredConnections: [],
  myList: [],
}

export function isMyListSlug(slug: unknown): slug is string {
  return typeof slug === "string" && /^[a-z0-9][a-z0-9_-]{0,63}$/.test(slug)
}

export function isMyListQuantity(quantity: unknown): quantity is number {
  return Number.isSafeInteger(quantity) && Number(quantity) >= 1 && Number(quantity) <= 999
}

export function findRetiredLabel(scene: RoomScene, objectId: string): ObjectLabel | undefined {
  return scene.retired.find((label) => label.objectId === objectId)
}

export function sameWordAndNumber(
  a: Pick<ObjectLabel, "prefix" | "seq">,
  b: Pick<ObjectLabel, "prefix" | "seq">,
): boolean {
  return a.prefix === b.prefix && a.seq === b.seq
}

export function sceneLabelClashes(
  scene: RoomScene,
  objectId: string,
  candidate: Pick<ObjectLabel, "label" | "prefix" | "seq">,
): boolean {
  return [...scene.labels, ...scene.retired].some(
    (other) =>
      other.objectId !== objectId &&
      (other.label === candidate.label || sameWordAndNumber(other, candidate)),
  )
}

export function bothEndsPresent(connection: RoomConnection, objectIds: ReadonlySet<string>) {
  return objectIds.has(connection.fromObjectId) && objectIds.has(connection.toObjectId)
}

/** Moves labels and connections between active and retired as objects leave and return. */
export function reconcileSceneWithObjects(
  scene: RoomScene,
  objectIds: ReadonlySet<string>,
): RoomScene {
  const labelled = (label: ObjectLabel) => objectIds.has(label.objectId)
  const connected = (connection: RoomConnection) => bothEndsPresent(connection, objectIds)
  return {
    ...scene,
    labels: [...scene.labels, ...scene.retired].filter(labelled),
    retired: [...scene.retired, ...scene.labels].filter((label) => !labelled(label)),
    connections: [...scene.connections, ...scene.retiredConnections].filter(connected),
    retiredConnections: [...scene.retiredConnections, ...scene.connections].filter(
      (connection) => !connected(connection),
    ),
  }
}
