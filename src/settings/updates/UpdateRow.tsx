/*
 * Draws one row whose button follows the phase of an update: a download while one is available or
 * running, a check in the other phases. The row holds no state of its own, so the phase it's given
 * decides the text, the button and whether it can be pressed. useUpdate moves through the same
 * UpdatePhase values.
 */
import { Download, RefreshCw } from "lucide-react"
import { Button, cn, OptionRow } from "@/core/ui"
import { useTranslation } from "@/i18n"

export type UpdatePhase =
  | "idle"
  | "checking"
  | "up-to-date"
  | "update-available"
  | "downloading"
  /** The update needs a newer installed app. */
  | "blocked"

interface UpdateRowProps {
  phase: UpdatePhase
  /**
   * Undefined before the first answer; the download button then shows its text without a version.
   */
  latestVersion: string | undefined
  onCheck(): void
  onDownload(): void
}

/**
 * A blocked update gets the check button, so the user can look again but not download.
 */
export function UpdateRow({ phase, latestVersion, onCheck, onDownload }: UpdateRowProps) {
  const { t } = useTranslation()
  const isChecking = phase === "checking"
  // A phase without an entry looks up undefined, which leaves the row without a description.
  const descriptions: Partial<Record<UpdatePhase, string>> = {
    "up-to-date": t("settings.update_up_to_date", "Ya tienes la última versión"),
    downloading: t("settings.update_downloading", "Descargando..."),
  }
  return (
    <OptionRow
      icon={<Download />}
      title={t("settings.update_section", "Actualizar aplicación")}
      description={descriptions[phase]}
    >
      {phase === "update-available" || phase === "downloading" ? (
        <Button
          className="w-full sm:w-auto"
          disabled={phase === "downloading"}
          onClick={onDownload}
        >
          <Download aria-hidden />
          {t("settings.update_download", "Descargar")}
          {latestVersion && ` v${latestVersion}`}
        </Button>
      ) : (
        <Button
          variant="outline"
          className="w-full sm:w-auto"
          disabled={isChecking}
          onClick={onCheck}
        >
          <RefreshCw aria-hidden className={cn(isChecking && "animate-spin")} />
          {isChecking
            ? t("settings.update_checking", "Comprobando...")
            : t("settings.update_check", "Buscar actualización")}
        </Button>
      )}
    </OptionRow>
  )
}
