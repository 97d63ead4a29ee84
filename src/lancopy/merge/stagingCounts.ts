import type { SqlExecutor } from "@/core/sqlite"
import { type AreasCounts, ReceiverError } from "@/lancopy/desktopLink"
import { AREAS_LISTS, areasTable } from "@/places/database"
import type { MergePlan } from "./model/mergePlan"

/** Proves that the staging database holds what was announced and what the plan adds, no less. */
export async function checkStagingCounts(
  exec: SqlExecutor,
  announced: AreasCounts,
  missingBackgrounds: number,
  { keep, retiredLabels, addedCounters }: MergePlan,
): Promise<void> {
  const expected: AreasCounts = {
    rooms: announced.rooms + keep.rooms.length,
    room_devices: announced.room_devices + keep.room_devices.length,
    room_files: announced.room_files - missingBackgrounds + keep.room_files.length,
    aliases: announced.aliases,
    room_object_labels:
      announced.room_object_labels + retiredLabels.length + keep.room_object_labels.length,
    room_label_counters: announced.room_label_counters + addedCounters.length,
    room_connections: announced.room_connections + keep.room_connections.length,
    room_my_list: announced.room_my_list + keep.room_my_list.length,
  }
  for (const list of AREAS_LISTS) {
    const [row] = await exec.all<{ n: number }>(`SELECT COUNT(*) AS n FROM ${areasTable(list)}`)
    const found = Number(row?.n)
    // The desktop's own aliases come on top, and some of them are the phone's too.
    if (list === "aliases" ? found >= expected.aliases : found === expected[list]) continue
    throw new ReceiverError(
      "COUNTS_MISMATCH",
      "lo que quedó en el staging de Áreas no cuadra con el manifiesto",
      { reason: list },
    )
  }
}
