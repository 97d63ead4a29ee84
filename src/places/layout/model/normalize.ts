/*
 * Turns unknown data into a well-formed room layout by building a new one from the parts that pass
 * their checks. Each kind of part has a reader that returns undefined for bad input, and the
 * callers leave such results out. Objects go through two more passes, because their parent links
 * can be judged only once the full list is known. The stored form is the same layout without its
 * version, and reading it back puts version 2 in place first.
 */
import { normalizeAirRole, normalizeOutputBinding } from "./outputBinding"
import {
  type Point2,
  type Point3,
  ROOM_SURFACES,
  type RoomCable,
  type RoomDecoration,
  type RoomDimensions,
  type RoomLayout,
  type RoomObject,
  type RoomSurface,
  type StoredRoomLayout,
} from "./roomLayout"
import {
  isFiniteNumber,
  isNonBlank,
  isPlainObject,
  readPoint2,
  readPoint3,
  readUniqueById,
} from "./values"

const MAX_DIMENSION_M = 100
/**
 * Further points are cut off; the cable itself is kept.
 */
const MAX_BEND_POINTS = 32

/**
 * Builds new containers on each call, so a caller that changes its layout does not affect another.
 */
export function createEmptyLayout(): RoomLayout {
  return { version: 2, devices: {}, decorations: [] }
}

/** Keeps what is valid of a layout from any writer, and drops the rest. Never fails. */
export function normalizeRoomLayout(raw: unknown): RoomLayout {
  if (!isPlainObject(raw)) return createEmptyLayout()
  // Strict comparison: a missing version, 1 or the text "2" all lead to reading the object as a
  // first-format device map.
  const current = raw.version === 2
  return {
    version: 2,
    // Layouts of the first format are a bare map of device positions.
    devices: readDevices(current ? raw.devices : raw),
    decorations: current ? readDecorations(raw.decorations) : [],
    ...present({
      mapPosition: readPoint2(raw.mapPosition),
      dimensions: readDimensions(raw.dimensions),
      objects: readObjects(raw.objects),
      hiddenSurfaces: readSurfaces(raw.hiddenSurfaces),
      cables: readUniqueById(raw.cables, readCable),
    }),
  }
}

export function toStoredLayout(layout: RoomLayout | null | undefined): StoredRoomLayout {
  if (!layout) return { devices: {}, decorations: [] }
  // Takes the version off a shallow copy, so the nested lists are shared with the given layout.
  const { version: _, ...stored } = layout
  return stored
}

/** Reads a layout as the database keeps it: without version, whatever version it may claim. */
export function readStoredLayout(parsed: unknown): StoredRoomLayout {
  // The version is set on a copy, after the spread, so it wins over a stored one. Otherwise {
  // version: 1, devices: { m1: … } } would be read as a device map with the entries "version" and
  // "devices", and m1 would be lost.
  return toStoredLayout(
    normalizeRoomLayout(isPlainObject(parsed) ? { ...parsed, version: 2 } : null),
  )
}

export function layoutObjectIds(layout: unknown): Set<string> {
  // A layout without objects gives an empty set. Ids of objects that fail the checks are not
  // included.
  return new Set(readStoredLayout(layout).objects?.map((object) => object.id))
}

type Present<T> = { [K in keyof T]?: Exclude<T[K], undefined> }

/**
 * Removes the keys whose value is undefined, so an absent member has no key at all. Other values
 * such as false or an empty list stay.
 */
function present<T extends object>(members: T): Present<T> {
  return Object.fromEntries(
    Object.entries(members).filter(([, value]) => value !== undefined),
  ) as Present<T>
}

function readDevices(raw: unknown): Record<string, Point2> {
  if (!isPlainObject(raw)) return {}
  return Object.fromEntries(
    Object.entries(raw).flatMap(([id, value]) => {
      // A bad position costs just its own entry. In the first format this also removes keys that
      // are not devices.
      const point = readPoint2(value)
      return point ? [[id, point]] : []
    }),
  )
}

function readDecorations(raw: unknown): RoomDecoration[] {
  if (!Array.isArray(raw)) return []
  // The index is the place in the raw list, counted before bad items are dropped, and serves as z
  // where none is given. Sorting is stable, so ties keep their order. Renumbering then makes z run
  // from 0 without gaps.
  return raw
    .flatMap((item, index) => readDecoration(item, index) ?? [])
    .sort((a, b) => a.z - b.z)
    .map((decoration, z) => ({ ...decoration, z }))
}

function readDecoration(raw: unknown, index: number): RoomDecoration | undefined {
  if (!isPlainObject(raw)) return undefined
  const { id, catalogItemId, z, scale, rotation, imageUrl, opacity, path } = raw
  const point = readPoint2(raw)
  // Without these three there is nothing to place, so the item goes. The members below are
  // replaced by a default or left out when they are bad.
  if (!isNonBlank(id) || !isNonBlank(catalogItemId) || !point) return undefined
  return {
    id,
    catalogItemId,
    ...point,
    z: isFiniteNumber(z) ? z : index,
    scale: isFiniteNumber(scale) ? Math.min(2.5, Math.max(0.5, scale)) : 1,
    rotation: isFiniteNumber(rotation) ? rotation : 0,
    ...present({
      imageUrl: isNonBlank(imageUrl) ? imageUrl : undefined,
      opacity: isFiniteNumber(opacity) && opacity >= 0.4 && opacity <= 1 ? opacity : undefined,
      path: typeof path === "string" && path !== "" ? path : undefined,
    }),
  }
}

function readDimensions(raw: unknown): RoomDimensions | undefined {
  if (!isPlainObject(raw)) return undefined
  const { width, height, depth } = raw
  // NaN, infinity, zero and negative sizes fail. Being a type guard, it also lets the compiler
  // accept the three values as numbers.
  const valid = (size: unknown): size is number =>
    isFiniteNumber(size) && size > 0 && size <= MAX_DIMENSION_M
  return valid(width) && valid(height) && valid(depth) ? { width, height, depth } : undefined
}

function readObjects(raw: unknown): RoomObject[] | undefined {
  const objects = readUniqueById(raw, readObject)
  // A missing list stays undefined, while an empty one passes through as empty. Missing parents
  // are removed first, so the cycle pass follows links between objects that exist.
  return objects && breakParentCycles(dropMissingParents(objects))
}

function readObject(raw: unknown): RoomObject | undefined {
  if (!isPlainObject(raw)) return undefined
  const { id, kind, refId, scale, parentId, socket, hidden, locked, pack } = raw
  const position = readPoint3(raw.position)
  const rotation = readPoint3(raw.rotation)
  if (kind !== "device" || !isNonBlank(id) || !isNonBlank(refId)) return undefined
  // Unlike the scale of a decoration, this one is not moved into a range: a scale of zero or less
  // drops the object.
  if (!position || !rotation || !isFiniteNumber(scale) || scale <= 0) return undefined
  // A socket is kept only together with a parent. False is kept for hidden and locked, but pack is
  // kept only when true, so false and absent read the same there.
  return {
    id,
    kind,
    refId,
    position,
    rotation,
    scale,
    ...present({
      parentId: isNonBlank(parentId) ? parentId : undefined,
      socket: isNonBlank(parentId) && isNonBlank(socket) ? socket : undefined,
      hidden: typeof hidden === "boolean" ? hidden : undefined,
      locked: typeof locked === "boolean" ? locked : undefined,
      pack: pack === true ? (true as const) : undefined,
      binding: normalizeOutputBinding(raw.binding),
      airRole: normalizeAirRole(raw.airRole),
    }),
  }
}

/**
 * Parent and socket go together, since a socket without a parent has no meaning in a layout. The
 * given object is not changed.
 */
function detach(object: RoomObject): RoomObject {
  const { parentId: _, socket: __, ...root } = object
  return root
}

function dropMissingParents(objects: RoomObject[]): RoomObject[] {
  // Holds the ids of objects that passed their checks, so the child of a rejected object becomes a
  // root.
  const ids = new Set(objects.map((object) => object.id))
  return objects.map((object) =>
    object.parentId !== undefined && !ids.has(object.parentId) ? detach(object) : object,
  )
}

/** The first member of each parent cycle becomes a root; the others stay attached. */
function breakParentCycles(objects: RoomObject[]): RoomObject[] {
  // Kept up to date while cycles are broken, so later objects see the links as they are by then.
  const parents = new Map(objects.map((object) => [object.id, object.parentId]))
  return objects.map((object) => {
    const visited = new Set<string>()
    let parent = object.parentId
    // The walk up ends at a root, back at the object itself, or at an id seen before. The last
    // case is an object that hangs on a cycle without being part of it: with c under b, and a and
    // b under each other, the walk from c goes b, a, b and stops, and c stays attached.
    while (parent !== undefined && parent !== object.id && !visited.has(parent)) {
      visited.add(parent)
      parent = parents.get(parent)
    }
    if (parent !== object.id) return object
    // Without this update the next member would still find the cycle and be detached as well. An
    // object that names itself as parent also ends up here.
    parents.set(object.id, undefined)
    return detach(object)
  })
}

function readSurfaces(raw: unknown): RoomSurface[] | undefined {
  if (!Array.isArray(raw)) return undefined
  // The set keeps the first occurrence of each surface, so the given order survives. A list of
  // unknown names becomes an empty list, not undefined.
  return [...new Set(raw)].filter((surface) => ROOM_SURFACES.includes(surface))
}

function readCable(raw: unknown): RoomCable | undefined {
  if (!isPlainObject(raw)) return undefined
  const { id, fromId, toId, color } = raw
  const fromFallback = readPoint3(raw.fromFallback)
  const toFallback = readPoint3(raw.toFallback)
  // Both ends must be named and differ. Whether such objects exist is not checked here, so a cable
  // may name an id that the layout lacks.
  if (!isNonBlank(id) || !isNonBlank(fromId) || !isNonBlank(toId) || fromId === toId) {
    return undefined
  }
  // Exactly six hexadecimal digits after the sign, in either case and stored as given. Names such
  // as "red" and the short form #abc drop the cable.
  if (typeof color !== "string" || !/^#[0-9a-fA-F]{6}$/.test(color)) return undefined
  if (!fromFallback || !toFallback) return undefined
  return { id, fromId, toId, points: readBends(raw.points), color, fromFallback, toFallback }
}

function readBends(raw: unknown): Point3[] {
  if (!Array.isArray(raw)) return []
  // Bad points are removed before the cut, so they do not use up places: one null and 40 good
  // points give 32 points.
  return raw.flatMap((point) => readPoint3(point) ?? []).slice(0, MAX_BEND_POINTS)
}
