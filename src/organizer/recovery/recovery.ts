import { logger } from "@/core/log"
import {
  type OrganizerRestoreResult,
  type RestoreOptions,
  type RetireOptions,
  verifyOrganizerExport,
} from "@/organizer/copies"
import { cancelReminderNotifications, organizerNotificationsPort } from "@/organizer/notifications"
import { bumpOrganizerVersion } from "@/organizer/runtime"
import type { OrganizerStore } from "@/organizer/store"
import { type SaveFile, saveExportFile } from "./saveExportFile"

/** Its UTC date, so that a copy is named alike wherever it was made. */
export const organizerExportFileName = (now: Date) =>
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
  const result = await store.lifecycle.restoreData(text, options)
  await cancelQuietly(result.cancelledReminderNativeIds)
  bumpOrganizerVersion()
  return result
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
    await cancelQuietly(reminderNativeIds)
    bumpOrganizerVersion()
  }
}

/** The data are changed already: a notification left over must not look as if they weren't. */
async function cancelQuietly(nativeIds: readonly number[]): Promise<void> {
  const port = organizerNotificationsPort()
  if (!port) return
  await cancelReminderNotifications(port, nativeIds).catch((error) => {
    logger.warn("[organizer] no se pudieron cancelar los avisos", error)
  })
}
