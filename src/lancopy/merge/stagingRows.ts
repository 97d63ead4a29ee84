import type { SqlTransaction, SqlValue } from "@/core/sqlite"
import { requireStagingName, type StagingDatabase } from "@/lancopy/staging"
import {
  type AreasSnapshot,
  deviceAliasKey,
  isRoomBackgroundPath,
  SnapshotError,
} from "@/places/database"
import { type MergePlan, wordOf } from "./model/mergePlan"
import { retireOrphanedSceneItems } from "./model/retirement"

const ROOM_COLUMNS = [
  "id",
  "name",
  "mode",
  "start_date",
  "created_at",
  "updated_at",
  "layout_version",
  "layout_json",
  "icon",
] as const
const CONNECTION_COLUMNS = [
  "room_id",
  "id",
  "from_object_id",
  "from_port",
  "to_object_id",
  "to_port",
  "active",
] as const

/** Fills the staging database with what the desktop shall hold after the copy. */
export async function writeStagingRows(
  { name, exec }: StagingDatabase,
  copy: AreasSnapshot,
  { backgrounds, plan }: { backgrounds: ReadonlyMap<string, string>; plan: MergePlan },
): Promise<void> {
  requireStagingName(name)
  const files = placeBackgrounds(copy, backgrounds)
  const scene = retireOrphanedSceneItems(copy)
  const { keep } = plan
  const raised = new Map(plan.raisedCounters.map((row) => [wordOf(row), row.max_seq]))
  const counters = copy.room_label_counters.map((row) => ({
    ...row,
    max_seq: raised.get(wordOf(row)) ?? row.max_seq,
  }))
  const aliases = new Map(
    [...copy.aliases, ...plan.aliases].map((alias) => [deviceAliasKey(alias), alias]),
  )

  await exec.transaction(async (tx) => {
    await insert(tx, "rooms", ROOM_COLUMNS, [...copy.rooms, ...keep.rooms])
    await insert(
      tx,
      "room_devices",
      ["room_id", "device_id"],
      [...copy.room_devices, ...keep.room_devices],
    )
    await insert(tx, "room_files", ["room_id", "kind", "path"], [...files, ...keep.room_files])
    await insert(
      tx,
      "room_object_labels",
      ["room_id", "object_id", "prefix", "seq", "label", "active"],
      [...scene.room_object_labels, ...plan.retiredLabels, ...keep.room_object_labels],
    )
    await insert(
      tx,
      "room_label_counters",
      ["room_id", "prefix", "max_seq"],
      [...counters, ...plan.addedCounters],
    )
    await insert(tx, "room_connections", CONNECTION_COLUMNS, [
      ...scene.room_connections,
      ...keep.room_connections,
    ])
    await insert(
      tx,
      "room_my_list",
      ["room_id", "slug", "quantity", "position", "added_at", "updated_at"],
      [...copy.room_my_list, ...keep.room_my_list],
    )
    await insert(
      tx,
      "device_identity_aliases",
      ["mqtt_device_id", "backend_uuid"],
      [...aliases.values()],
    )
  })
}

/** A photo that the phone no longer had leaves no row. */
function placeBackgrounds(copy: AreasSnapshot, backgrounds: ReadonlyMap<string, string>) {
  const declared = new Set(copy.room_files.map(({ room_id }) => room_id))
  for (const [roomId, path] of backgrounds) {
    if (!declared.has(roomId)) {
      throw new SnapshotError("BAD_SNAPSHOT", "llegó un fondo de una sala que no lo declara")
    }
    if (!isRoomBackgroundPath(roomId, path)) {
      throw new SnapshotError("BAD_SNAPSHOT", "la ruta de un fondo no es la que genera el receptor")
    }
  }
  return copy.room_files.flatMap(({ room_id, kind }) => {
    const path = backgrounds.get(room_id)
    return path ? [{ room_id, kind, path }] : []
  })
}

async function insert<Column extends string>(
  tx: SqlTransaction,
  table: string,
  columns: readonly Column[],
  rows: readonly Record<Column, SqlValue>[],
): Promise<void> {
  const sql = `INSERT INTO ${table} (${columns.join(", ")}) VALUES (${columns.map(() => "?").join(", ")})`
  for (const row of rows) {
    await tx.run(
      sql,
      columns.map((column) => row[column]),
    )
  }
}
