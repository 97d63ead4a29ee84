import {
  type OrganizerRestoreResult,
  type RestoreOptions,
  type RetireOptions,
  verifyOrganizerExport,
} from "@/organizer/data/copies"
import { dropReminderNotifications } from "@/organizer/data/notifications"
import { bumpOrganizerVersion } from "@/organizer/data/runtime"
import type { OrganizerStore } from "@/organizer/data/store"
import { type SaveFile, saveExportFile } from "./saveExportFile"

/** Its UTC date, so that a copy is named alike wherever it was made. */
const organizerExportFileName = (now: Date) =>
  `caldrimo-organizer-${now.toISOString().slice(0, 10)}.json`

/** Gives the text, which allows retiring, and the name under which the file was saved. */
export async function exportOrganizer(
  store: OrganizerStore,
  now = new Date(),
  saveFile: SaveFile = saveExportFile,
): Promise<{ text: string; fileName: string }> {
  const { text } = await store.lifecycle.exportData()
  await verifyOrganizerExport(text, store.scope)
  return { text, fileName: await saveFile(text, organizerExportFileName(now)) }
}

export async function restoreOrganizer(
  store: OrganizerStore,
  text: string,
  options: RestoreOptions,
): Promise<OrganizerRestoreResult> {
  try {
    const result = await store.lifecycle.restoreData(text, options)
    await dropReminderNotifications(result.cancelledReminderNativeIds)
    return result
  } finally {
    // After a failure too: whoever read meanwhile may have seen an empty organizer.
    bumpOrganizerVersion()
  }
}

export async function retireOrganizer(
  store: OrganizerStore,
  options: RetireOptions,
): Promise<void> {
  const { reminderNativeIds } = await store.lifecycle.retireData(options)
  try {
    // Without its row the scope would refuse every later write.
    await store.scopeState.ensure()
  } finally {
    await dropReminderNotifications(reminderNativeIds)
    bumpOrganizerVersion()
  }
}
