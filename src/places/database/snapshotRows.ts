import type { SqlRow, SqlTransaction } from "@/core/sqlite"
import type { RoomMode } from "./roomsRepository"

export interface AreasRows {
  rooms: {
    id: string
    name: string
    mode: RoomMode
    start_date: string | null
    created_at: string
    updated_at: string
    layout_version: number
    layout_json: string
    icon: string | null
  }[]
  room_devices: { room_id: string; device_id: string }[]
  room_files: { room_id: string; kind: string; path: string }[]
  aliases: DeviceAliasRow[]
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

export interface DeviceAliasRow {
  mqtt_device_id: string
  backend_uuid: string
}

type RoomFileRow = AreasRows["room_files"][number]

/** Every row of the database; `checkFile` may refuse a file row before later tables are read. */
export async function readAllRows(
  db: SqlTransaction,
  checkFile: (file: RoomFileRow) => void = () => {},
): Promise<AreasRows> {
  const rooms = await db.all<AreasRows["rooms"][number]>(
    `SELECT id, name, mode, start_date, created_at, updated_at, layout_version, layout_json, icon
       FROM rooms ORDER BY created_at, id`,
  )
  const room_devices = await db.all<AreasRows["room_devices"][number]>(
    "SELECT room_id, device_id FROM room_devices ORDER BY room_id, device_id",
  )
  const room_files = await db.all<RoomFileRow>(
    "SELECT room_id, kind, path FROM room_files ORDER BY room_id, kind, path",
  )
  room_files.forEach(checkFile)
  return {
    rooms,
    room_devices,
    room_files,
    aliases: await db.all(
      `SELECT mqtt_device_id, backend_uuid FROM device_identity_aliases
         ORDER BY mqtt_device_id, backend_uuid`,
    ),
    room_object_labels: (
      await db.all(
        `SELECT room_id, object_id, prefix, seq, label, active FROM room_object_labels
           ORDER BY room_id, object_id`,
      )
    ).map(withFlag) as AreasRows["room_object_labels"],
    room_label_counters: await db.all(
      "SELECT room_id, prefix, max_seq FROM room_label_counters ORDER BY room_id, prefix",
    ),
    room_connections: (
      await db.all(
        `SELECT room_id, id, from_object_id, from_port, to_object_id, to_port, active
           FROM room_connections ORDER BY room_id, id`,
      )
    ).map(withFlag) as AreasRows["room_connections"],
    room_my_list: await db.all(
      `SELECT room_id, slug, quantity, position, added_at, updated_at
         FROM room_my_list ORDER BY room_id, position`,
    ),
  }
}

const withFlag = (row: SqlRow) => ({ ...row, active: row.active === 0 ? 0 : 1 })
