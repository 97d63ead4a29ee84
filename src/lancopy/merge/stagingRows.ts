/*
 * Combines the phone's copy with the rows that the merge plan keeps from the desktop, and inserts
 * the result into the staging database. The rows are put together in memory first: backgrounds are
 * checked, orphaned scene items are put out of use, counters raised and aliases joined. Only then
 * does a single transaction write the lists one after another.
 */
import type { SqlTransaction, SqlValue } from "@/core/sqlite"
import { requireStagingName, type StagingDatabase } from "@/lancopy/staging"
import {
  AREAS_COLUMNS,
  AREAS_LISTS,
  type AreasRows,
  type AreasSnapshot,
  areasTable,
  deviceAliasKey,
  isRoomBackgroundPath,
  SnapshotError,
} from "@/places/database"
import { type MergePlan, wordOf } from "./model/mergePlan"
import { retireOrphanedSceneItems } from "./model/retirement"

/** Fills the staging database with what the desktop shall hold after the copy. */
export async function writeStagingRows(
  { name, exec }: StagingDatabase,
  copy: AreasSnapshot,
  { backgrounds, plan }: { backgrounds: ReadonlyMap<string, string>; plan: MergePlan },
): Promise<void> {
  // Comes before anything else, so that a name which doesn't pass stops the work before the
  // database is written to.
  requireStagingName(name)
  // A bad background throws here, before the transaction starts.
  const files = placeBackgrounds(copy, backgrounds)
  const scene = retireOrphanedSceneItems(copy)
  const { keep } = plan
  // A copied counter at 3 with a raised row of 7 is written as 7; without a raised row it stays at
  // 3.
  const raised = new Map(plan.raisedCounters.map((row) => [wordOf(row), row.max_seq]))
  const counters = copy.room_label_counters.map((row) => ({
    ...row,
    max_seq: raised.get(wordOf(row)) ?? row.max_seq,
  }))
  // Of two aliases with the same key the later one wins, so the desktop's replaces the phone's.
  const aliases = new Map(
    [...copy.aliases, ...plan.aliases].map((alias) => [deviceAliasKey(alias), alias]),
  )

  const rows: AreasRows = {
    rooms: [...copy.rooms, ...keep.rooms],
    room_devices: [...copy.room_devices, ...keep.room_devices],
    room_files: [...files, ...keep.room_files],
    aliases: [...aliases.values()],
    room_object_labels: [
      ...scene.room_object_labels,
      ...plan.retiredLabels,
      ...keep.room_object_labels,
    ],
    room_label_counters: [...counters, ...plan.addedCounters],
    room_connections: [...scene.room_connections, ...keep.room_connections],
    room_my_list: [...copy.room_my_list, ...keep.room_my_list],
  }
  await exec.transaction(async (tx) => {
    for (const list of AREAS_LISTS) await insert(tx, list, rows[list])
  })
}

/** A photo that the phone no longer had leaves no row. */
function placeBackgrounds(copy: AreasSnapshot, backgrounds: ReadonlyMap<string, string>) {
  // A background must belong to a room that has a file row in the copy, or the whole write is
  // refused.
  const declared = new Set(copy.room_files.map(({ room_id }) => room_id))
  for (const [roomId, path] of backgrounds) {
    if (!declared.has(roomId)) {
      throw new SnapshotError("BAD_SNAPSHOT", "llegó un fondo de una sala que no lo declara")
    }
    if (!isRoomBackgroundPath(roomId, path)) {
      throw new SnapshotError("BAD_SNAPSHOT", "la ruta de un fondo no es la que genera el receptor")
    }
  }
  // The path written is the one that was received, not the one in the copy.
  return copy.room_files.flatMap(({ room_id, kind }) => {
    const path = backgrounds.get(room_id)
    return path ? [{ room_id, kind, path }] : []
  })
}

async function insert(
  tx: SqlTransaction,
  list: keyof AreasRows,
  rows: readonly Partial<Record<string, SqlValue>>[],
): Promise<void> {
  // The same column list sets the order of names and values, so they can't get out of step. A
  // column that the row lacks is stored as null.
  const columns = AREAS_COLUMNS[list]
  const places = columns.map(() => "?")
  const sql = `INSERT INTO ${areasTable(list)} (${columns.join(", ")}) VALUES (${places.join(", ")})`
  for (const row of rows) {
    await tx.run(
      sql,
      columns.map((column) => row[column] ?? null),
    )
  }
}
