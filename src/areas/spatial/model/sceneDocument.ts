import type { LabelCounter, MyListItem, ObjectLabel, RoomScene } from "@/places/database"
import type {
  AirRole,
  BindableOutput,
  OutputBinding,
  Point3,
  RoomDimensions,
  RoomObject,
} from "@/places/layout"

type Vector = [x: number, y: number, z: number]

export interface SceneObject {
  id: string
  assetId: string
  pack?: true
  label?: Omit<ObjectLabel, "objectId">
  position: Vector
  rotation: Vector
  scale: Vector
  binding?: OutputBinding
  airRole?: AirRole
}

/** The grower's own catalogue in the editor, and what of it the areas use. */
export interface SceneCatalogRef {
  v: 1
  store: string
  inUse?: string[]
}

export interface SceneDeviceList {
  v: 1
  items: { deviceId: string; name: string; outputs: BindableOutput[] }[]
}

interface Endpoint {
  objectId: string
  port: string
}

/** What the 3D editor is given of an area. */
export interface SceneDocument {
  schemaVersion: 1
  areaId: string
  units: "meters"
  room: RoomDimensions
  objects: SceneObject[]
  catalog?: SceneCatalogRef
  devices?: SceneDeviceList
  labelCounters?: LabelCounter[]
  connections?: { connectionId: string; from: Endpoint; to: Endpoint }[]
  myList?: { v: 1; items: MyListItem[] }
}

const toVector = ({ x, y, z }: Point3): Vector => [x, y, z]

export function buildSceneDocument(
  areaId: string,
  { width, height, depth }: RoomDimensions,
  objects: readonly RoomObject[],
  catalog?: SceneCatalogRef,
  devices?: SceneDeviceList,
  scene?: RoomScene,
): SceneDocument {
  return {
    schemaVersion: 1,
    areaId,
    units: "meters",
    room: { width, height, depth },
    objects: objects.map((object) => toSceneObject(object, scene)),
    ...(catalog && { catalog }),
    ...(devices && { devices }),
    ...(scene && describeScene(scene)),
  }
}

function toSceneObject(object: RoomObject, scene: RoomScene | undefined): SceneObject {
  const { id, refId, pack, position, rotation, scale, binding, airRole } = object
  const label = scene?.labels.find(({ objectId }) => objectId === id)
  return {
    id,
    assetId: refId,
    ...(pack && { pack }),
    ...(label && { label: { prefix: label.prefix, seq: label.seq, label: label.label } }),
    position: toVector(position),
    rotation: toVector(rotation),
    scale: [scale, scale, scale],
    ...(binding && { binding: { ...binding } }),
    ...(airRole && { airRole }),
  }
}

function describeScene({ counters, connections, myList }: RoomScene) {
  return {
    labelCounters: counters.map(({ prefix, maxSeq }) => ({ prefix, maxSeq })),
    connections: connections.map(({ id, fromObjectId, fromPort, toObjectId, toPort }) => ({
      connectionId: id,
      from: { objectId: fromObjectId, port: fromPort },
      to: { objectId: toObjectId, port: toPort },
    })),
    ...(myList && {
      myList: { v: 1 as const, items: myList.map(({ slug, quantity }) => ({ slug, quantity })) },
    }),
  }
}
