/*
 * Runs the steps of an update for any source that supplies check and install, and keeps the phase
 * and the last answer for the view. A check ends in one of three phases, and a failed one returns
 * to idle. Errors are logged and shown as a toast here, so the handlers don't reject and callers
 * needn't catch.
 */
import { useState } from "react"
import { toast } from "sonner"
import { logger } from "@/core/log"
import { useTranslation } from "@/i18n"
import type { UpdatePhase } from "./UpdateRow"

interface UpdateSource<Found> {
  check(): Promise<Found>
  install(found: Found): Promise<void>
}

/** Looks for an update and installs it, one step at a time. */
export function useUpdate<Found extends { hasUpdate: boolean; requiresNewerApk?: boolean }>({
  check,
  install,
}: UpdateSource<Found>) {
  const { t } = useTranslation()
  const [phase, setPhase] = useState<UpdatePhase>("idle")
  const [found, setFound] = useState<Found | null>(null)

  async function onCheck() {
    setPhase("checking")
    try {
      const answer = await check()
      // Kept because onDownload passes this same object to install; a failed check leaves the
      // earlier answer in place.
      setFound(answer)
      if (answer.hasUpdate) {
        setPhase(answer.requiresNewerApk ? "blocked" : "update-available")
      } else {
        setPhase("up-to-date")
        toast.success(t("settings.update_up_to_date", "Ya tienes la última versión"))
      }
    } catch (error) {
      logger.warn("[updates] the check failed", error)
      setPhase("idle")
      toast.error(t("settings.update_check_error", "Error al comprobar actualizaciones"))
    }
  }

  async function onDownload() {
    // Without an answer, or with an update that needs a newer installed app, there is nothing to
    // install.
    if (!found || found.requiresNewerApk) return
    setPhase("downloading")
    try {
      await install(found)
      setPhase("idle")
    } catch (error) {
      logger.warn("[updates] the download failed", error)
      // The answer is still held, so the user can retry without another check.
      setPhase("update-available")
      toast.error(t("settings.update_download_error", "Error al descargar la actualización"))
    }
  }

  return { phase, found, onCheck, onDownload }
}
