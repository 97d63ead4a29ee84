/*
 * Describes the rows of the area database and reads them table by table. The column lists drive
 * the SQL text, and the types tie their names to the row fields. Reading goes through one
 * connection in sequence and sorts each table by a fixed order, so equal content gives equal
 * output. The caller provides the transaction, which decides whether the tables belong to the same
 * moment.
 */
import type { SqlTransaction } from "@/core/sqlite"
import type { RoomMode } from "./roomsRepository"

/**
 * The fields carry the column names, because rows are taken from the query as they come. A renamed
 * field therefore needs a matching column.
 */
export interface AreasRows {
  rooms: {
    id: string
    name: string
    mode: RoomMode
    start_date: string | null
    created_at: string
    updated_at: string
    layout_version: number
    /**
     * Stays the stored text; it is neither parsed nor normalised on the way through.
     */
    layout_json: string
    icon: string | null
  }[]
  room_devices: { room_id: string; device_id: string }[]
  room_files: { room_id: string; kind: string; path: string }[]
  /**
   * The one list whose name differs from its table, device_identity_aliases.
   */
  aliases: { mqtt_device_id: string; backend_uuid: string }[]
  room_object_labels: {
    room_id: string
    object_id: string
    prefix: string
    seq: number
    label: string
    active: 0 | 1
  }[]
  room_label_counters: { room_id: string; prefix: string; max_seq: number }[]
  room_connections: {
    room_id: string
    id: string
    from_object_id: string
    from_port: string
    to_object_id: string
    to_port: string
    active: 0 | 1
  }[]
  room_my_list: {
    room_id: string
    slug: string
    quantity: number
    position: number
    added_at: string
    updated_at: string
  }[]
}

export type DeviceAliasRow = AreasRows["aliases"][number]

/** The columns of each list; what is copied, read or written goes by them. */
export const AREAS_COLUMNS = {
  rooms: [
    "id",
    "name",
    "mode",
    "start_date",
    "created_at",
    "updated_at",
    "layout_version",
    "layout_json",
    "icon",
  ],
  room_devices: ["room_id", "device_id"],
  room_files: ["room_id", "kind", "path"],
  aliases: ["mqtt_device_id", "backend_uuid"],
  room_object_labels: ["room_id", "object_id", "prefix", "seq", "label", "active"],
  room_label_counters: ["room_id", "prefix", "max_seq"],
  room_connections: [
    "room_id",
    "id",
    "from_object_id",
    "from_port",
    "to_object_id",
    "to_port",
    "active",
  ],
  room_my_list: ["room_id", "slug", "quantity", "position", "added_at", "updated_at"],
} as const satisfies {
  /**
   * The compiler refuses a missing list or an unknown column name. It does not notice a field left
   * out of an array, so a new column has to be added both to the row type and here.
   */
  [List in keyof AreasRows]: readonly (keyof AreasRows[List][number])[]
}

/**
 * Follows the order written above, in which rooms comes before the lists that refer to it.
 */
export const AREAS_LISTS = Object.keys(AREAS_COLUMNS) as (keyof AreasRows)[]

export function areasTable(list: keyof AreasRows): string {
  return list === "aliases" ? "device_identity_aliases" : list
}

type RoomFileRow = AreasRows["room_files"][number]

/** Every row of the database; `checkFile` may refuse a file row before later tables are read. */
export async function readAllRows(
  db: SqlTransaction,
  checkFile: (file: RoomFileRow) => void = () => {},
): Promise<AreasRows> {
  // Table and column names cannot be bound as parameters, so they are put into the text from the
  // constants above. For aliases this gives SELECT mqtt_device_id, backend_uuid FROM
  // device_identity_aliases, followed by the order.
  const read = <List extends keyof AreasRows>(list: List, orderBy: string) =>
    db.all<AreasRows[List][number]>(
      `SELECT ${AREAS_COLUMNS[list].join(", ")} FROM ${areasTable(list)} ORDER BY ${orderBy}`,
    )
  // The id decides between rooms created at the same time, which keeps the order the same from one
  // reading to the next.
  const rooms = await read("rooms", "created_at, id")
  const room_devices = await read("room_devices", "room_id, device_id")
  // The snapshot export numbers its photos by this order.
  const room_files = await read("room_files", "room_id, kind, path")
  // A throw from the check rejects the whole reading here, before the five remaining tables are
  // queried.
  room_files.forEach(checkFile)
  return {
    rooms,
    room_devices,
    room_files,
    aliases: await read("aliases", "mqtt_device_id, backend_uuid"),
    room_object_labels: (await read("room_object_labels", "room_id, object_id")).map(withFlag),
    room_label_counters: await read("room_label_counters", "room_id, prefix"),
    room_connections: (await read("room_connections", "room_id, id")).map(withFlag),
    room_my_list: await read("room_my_list", "room_id, position"),
  }
}

/**
 * Returns a copy in which 0 stays 0 and any other value becomes 1, so the result fits the declared
 * type whatever number the database gave.
 */
const withFlag = <Row extends { active: 0 | 1 }>(row: Row): Row => ({
  ...row,
  active: row.active === 0 ? 0 : 1,
})
