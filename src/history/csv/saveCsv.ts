import { toast } from "sonner"
import { logger } from "@/core/log"
import { downloadFile, isNativeRuntime, saveInDocuments } from "@/core/platform"
import { i18n } from "@/i18n"

const NOTICE_MS = 6000
const FAILURE_MS = 8000

/** Saves or says why not; it never fails. */
export async function saveCsvFile(filename: string, text: string): Promise<void> {
  if (!isNativeRuntime()) {
    return downloadFile(filename, new Blob([text], { type: "text/csv;charset=utf-8;" }))
  }
  let saved: string
  try {
    saved = await saveInDocuments(text, filename)
    logger.info(`[history-csv] saved native: ${saved}`)
  } catch (error) {
    const message = error instanceof Error ? error.message : String(error)
    logger.error(`[history-csv] save failed: ${message}`)
    toast.error(
      i18n.t("history.csv_save_error", "Error al guardar CSV: {{message}}", { message }),
      { duration: FAILURE_MS },
    )
    return
  }
  await notifyCsvSaved(saved)
}

/** Through the phone's own notifications, or in the app where those aren't allowed. */
async function notifyCsvSaved(filename: string): Promise<void> {
  const shown = await scheduleNotification(filename).catch(() => false)
  if (shown) return
  toast.success(
    i18n.t("history.csv_saved", "CSV guardado: Documentos/{{path}}", { path: filename }),
    { duration: NOTICE_MS },
  )
}

async function scheduleNotification(filename: string): Promise<boolean> {
  const { LocalNotifications } = await import("@capacitor/local-notifications")
  let { display } = await LocalNotifications.checkPermissions()
  if (display !== "granted") ({ display } = await LocalNotifications.requestPermissions())
  if (display !== "granted") return false
  await LocalNotifications.schedule({
    notifications: [
      {
        id: Date.now() % 100_000,
        title: i18n.t("history.csv_notif_title", "CSV descargado"),
        body: i18n.t("history.csv_notif_body", "{{filename}} · Documentos", { filename }),
        schedule: { at: new Date(Date.now() + 100) },
        // Or Android covers the app with its settings.
        isExactNotification: false,
      },
    ],
  })
  return true
}
