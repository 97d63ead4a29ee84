/*
 * Checks the parsed areas.json against the one format and schema this app reads, and builds a new
 * snapshot from the values that passed. The head comes first, then the rooms, because the other
 * lists may only refer to rooms whose ids have been read. Each list is read row by row with the
 * field rules and then checked as a whole for repeats. Labels and their counters are read
 * together, as one limits the other. The first fault throws, so a caller gets a full snapshot or
 * none.
 */
import {
  AREAS_COLUMNS,
  AREAS_LISTS,
  AREAS_SCHEMA_VERSION,
  AREAS_SNAPSHOT_FORMAT,
  AREAS_SNAPSHOT_MAX_BYTES,
  type AreasRows,
  type AreasSnapshot,
  isMyListQuantity,
  isMyListSlug,
  isUuidV4,
  roomBackgroundPath,
  SnapshotError,
} from "@/places/database"
import {
  readFlag,
  readInteger,
  readMembers,
  readOptionalText,
  readRows,
  readShortWord,
  readText,
  refuse,
  refuseRepeats,
} from "./fieldRules"

const MODES = ["2d", "3d", "video", "simple"]

/**
 * The literal types kept by "as const" give readMembers its member names. AREAS_LISTS supplies the
 * lists, so a list added there becomes required here.
 */
const MEMBERS = [
  "format",
  "format_version",
  "schema_version",
  "exported_at",
  ...AREAS_LISTS,
] as const

/** Refuses a whole snapshot for anything that isn't as it should be; nothing is repaired. */
export function validateAreasSnapshot(value: unknown): AreasSnapshot {
  const top = readMembers(value, "areas.json", MEMBERS)
  // The version is checked before the lists, so another format is reported as such and not as a
  // fault in some row.
  if (top.format !== AREAS_SNAPSHOT_FORMAT || top.format_version !== 3) {
    refuse("formato desconocido")
  }
  const schema = top.schema_version
  // Separates a meaningless schema from a different one: "7" or 0 is a bad snapshot, while a 7
  // against an expected 8 goes on to SCHEMA_MISMATCH.
  if (!Number.isSafeInteger(schema) || (schema as number) < 1) {
    refuse("schema_version no es un entero positivo")
  }
  if (schema !== AREAS_SCHEMA_VERSION) {
    throw new SnapshotError(
      "SCHEMA_MISMATCH",
      `el móvil exporta el esquema ${schema} y esta app entiende el ${AREAS_SCHEMA_VERSION}`,
    )
  }

  const rooms = readRooms(top.rooms)
  const roomIds = new Set(rooms.map(({ id }) => id))
  // Reads a reference to a room. The text check runs first, so a value that isn't a string is
  // reported as an invalid text and not as an unknown room.
  const readRoomId = (id: unknown, place: string) =>
    roomIds.has(readText(id, place))
      ? (id as string)
      : refuse(`${place} apunta a una sala que no existe`)

  const room_devices = readRows(
    top.room_devices,
    "room_devices",
    AREAS_COLUMNS.room_devices,
    (row, at) => ({
      room_id: readRoomId(row.room_id, at("room_id")),
      device_id: readText(row.device_id, at("device_id")),
    }),
  )
  // The key leaves out the room, so a device can stand in one room at most.
  refuseRepeats(room_devices, "room_devices[].device_id", (row) => row.device_id)

  const room_files = readRows(top.room_files, "room_files", AREAS_COLUMNS.room_files, (row, at) => {
    const room_id = readRoomId(row.room_id, at("room_id"))
    if (row.kind !== "background") refuse(`${at("kind")} distinto de background`)
    // The path is worked out from the room's id and the received one must equal it. An id that
    // passed readRoomId belongs to a room with a valid UUID, so no path of the sender's choosing
    // gets through.
    const path = roomBackgroundPath(room_id)
    if (row.path !== path) refuse(`${at("path")} no es la ruta del fondo de su sala`)
    return { room_id, kind: "background", path }
  })
  // One background per room; checkBackgroundManifest relies on it, as it uses up a room's entry at
  // the first row.
  refuseRepeats(room_files, "room_files[].room_id", (row) => row.room_id)

  const aliases = readRows(top.aliases, "aliases", AREAS_COLUMNS.aliases, (row, at) => ({
    mqtt_device_id: readText(row.mqtt_device_id, at("mqtt_device_id")),
    backend_uuid: readText(row.backend_uuid, at("backend_uuid")),
  }))
  // The whole pair is the key: one mqtt_device_id may appear again with another backend_uuid. The
  // rows were rebuilt with their members in a fixed order, so their order in the file makes no
  // difference.
  refuseRepeats(aliases, "aliases[]", (row) => row)

  const { room_object_labels, room_label_counters } = readLabels(top, readRoomId)

  // The last two lists and the date are read while this object is built; a refusal there still
  // keeps it from being returned.
  return {
    format: AREAS_SNAPSHOT_FORMAT,
    format_version: 3,
    schema_version: AREAS_SCHEMA_VERSION,
    rooms,
    room_devices,
    room_files,
    aliases,
    room_object_labels,
    room_label_counters,
    room_connections: readConnections(top.room_connections, readRoomId),
    room_my_list: readMyList(top.room_my_list, readRoomId),
    exported_at: readText(top.exported_at, "exported_at"),
  }
}

type ReadRoomId = (id: unknown, place: string) => string

/**
 * Reads the rooms, on whose ids the other lists depend. An empty name is allowed, while start_date
 * and icon may be null but not empty.
 */
function readRooms(value: unknown): AreasRows["rooms"] {
  const rooms = readRows(value, "rooms", AREAS_COLUMNS.rooms, (row, at) => {
    const id = readText(row.id, at("id"))
    if (!isUuidV4(id)) refuse("rooms[].id no es un UUID v4")
    // The cast only satisfies includes; a value that isn't a string matches no mode.
    if (!MODES.includes(row.mode as string)) refuse("rooms[].mode desconocido")
    if (!Number.isSafeInteger(row.layout_version) || (row.layout_version as number) < 1) {
      refuse("rooms[].layout_version no es un entero positivo")
    }
    // May be empty, and may be as long as a whole snapshot, far beyond the usual cap on texts if
    // that limit is larger. Its contents aren't parsed here.
    const layout_json = readText(row.layout_json, at("layout_json"), {
      min: 0,
      max: AREAS_SNAPSHOT_MAX_BYTES,
    })
    return {
      id,
      name: readText(row.name, at("name"), { min: 0 }),
      mode: row.mode as AreasRows["rooms"][number]["mode"],
      start_date: readOptionalText(row.start_date, at("start_date")),
      created_at: readText(row.created_at, at("created_at")),
      updated_at: readText(row.updated_at, at("updated_at")),
      layout_version: row.layout_version as number,
      layout_json,
      icon: readOptionalText(row.icon, at("icon"), 64),
    }
  })
  refuseRepeats(rooms, "rooms[].id", (row) => row.id)
  return rooms
}

/**
 * Reads labels and counters, then compares them: a label's number may not exceed the counter for
 * its prefix in the same room.
 */
function readLabels(
  top: Record<"room_object_labels" | "room_label_counters", unknown>,
  readRoomId: ReadRoomId,
): Pick<AreasRows, "room_object_labels" | "room_label_counters"> {
  const room_object_labels = readRows(
    top.room_object_labels,
    "room_object_labels",
    AREAS_COLUMNS.room_object_labels,
    (row, at) => {
      const active = readFlag(row.active, at("active"))
      return {
        room_id: readRoomId(row.room_id, at("room_id")),
        object_id: readText(row.object_id, at("object_id")),
        prefix: readShortWord(row.prefix, at("prefix")),
        seq: readInteger(row.seq, at("seq"), 1),
        label: readShortWord(row.label, at("label")),
        active,
      }
    },
  )
  const labels = "room_object_labels[]"
  // Within a room an object has one label, a label stands once, and a number is used once per
  // prefix. "Lamp" and "Fan" may both have a 2, but "Lamp" can't have it twice.
  refuseRepeats(room_object_labels, `${labels}.object_id`, (row) => [row.room_id, row.object_id])
  refuseRepeats(room_object_labels, `${labels}.label`, (row) => [row.room_id, row.label])
  refuseRepeats(room_object_labels, `${labels}.seq`, (row) => [row.room_id, row.prefix, row.seq])

  const room_label_counters = readRows(
    top.room_label_counters,
    "room_label_counters",
    AREAS_COLUMNS.room_label_counters,
    (row, at) => ({
      room_id: readRoomId(row.room_id, at("room_id")),
      prefix: readShortWord(row.prefix, at("prefix")),
      max_seq: readInteger(row.max_seq, at("max_seq"), 0),
    }),
  )
  // Room and prefix as one string, because a Map would compare arrays by identity and find
  // nothing.
  const wordOf = (row: { room_id: string; prefix: string }) =>
    JSON.stringify([row.room_id, row.prefix])
  // Has to come before the Map, which would silently keep the last of two counters for the same
  // prefix.
  refuseRepeats(room_label_counters, "room_label_counters[].prefix", wordOf)
  const highest = new Map(room_label_counters.map((row) => [wordOf(row), row.max_seq]))
  // A missing counter counts as 0, and as seq starts at 1, a label without a counter is refused.
  // With seq 2, a max_seq of 2 passes and 1 doesn't; a higher counter is fine.
  if (room_object_labels.some((row) => row.seq > (highest.get(wordOf(row)) ?? 0))) {
    refuse("room_object_labels[] tiene un número por encima del contador de su palabra")
  }
  return { room_object_labels, room_label_counters }
}

/**
 * Reads the connections. The object ids at both ends are checked as texts and against each other,
 * but needn't appear among the labels.
 */
function readConnections(value: unknown, readRoomId: ReadRoomId): AreasRows["room_connections"] {
  const connections = readRows(
    value,
    "room_connections",
    AREAS_COLUMNS.room_connections,
    (row, at) => {
      const active = readFlag(row.active, at("active"))
      const connection = {
        room_id: readRoomId(row.room_id, at("room_id")),
        id: readText(row.id, at("id"), { max: 200 }),
        from_object_id: readText(row.from_object_id, at("from_object_id")),
        from_port: readText(row.from_port, at("from_port"), { max: 200 }),
        to_object_id: readText(row.to_object_id, at("to_object_id")),
        to_port: readText(row.to_port, at("to_port"), { max: 200 }),
        active,
      }
      // Only the objects are compared, so two different ports of one object can't be joined
      // either.
      if (connection.from_object_id === connection.to_object_id) {
        refuse("room_connections[] une una pieza consigo misma")
      }
      return connection
    },
  )
  // Ids are unique within a room; another room may use the same one.
  refuseRepeats(connections, "room_connections[].id", (row) => [row.room_id, row.id])
  return connections
}

function readMyList(value: unknown, readRoomId: ReadRoomId): AreasRows["room_my_list"] {
  const items = readRows(value, "room_my_list", AREAS_COLUMNS.room_my_list, (row, at) => {
    // These guards also narrow the types, which is why slug and quantity need no cast below.
    if (!isMyListSlug(row.slug)) refuse(`${at("slug")} no cumple la regla del catálogo`)
    if (!isMyListQuantity(row.quantity)) refuse(`${at("quantity")} no es un entero de 1 a 999`)
    return {
      room_id: readRoomId(row.room_id, at("room_id")),
      slug: row.slug,
      quantity: row.quantity,
      position: readInteger(row.position, at("position"), 0),
      added_at: readText(row.added_at, at("added_at")),
      updated_at: readText(row.updated_at, at("updated_at")),
    }
  })
  refuseRepeats(items, "room_my_list[].slug", (row) => [row.room_id, row.slug])
  // Positions may have gaps, but two items of a room can't share one, so their order is
  // unambiguous.
  refuseRepeats(items, "room_my_list[].position", (row) => [row.room_id, row.position])
  return items
}
