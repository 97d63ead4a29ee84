import { Check } from "lucide-react"
import { Button, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { PreferenceSave } from "./usePreferenceSave"

export function PreferenceSaveStatus({ save }: { save: PreferenceSave }) {
  const { t } = useTranslation()

  if (save.failed) {
    return (
      <p role="alert" className="flex items-center gap-1 text-sm text-destructive">
        {t("settings.preference_save_error", "Could not save this setting.")}
        {save.canRetry && (
          <Button variant="link" size="sm" onClick={() => void save.retry()}>
            {t("settings.preference_retry", "Retry")}
          </Button>
        )}
      </p>
    )
  }
  if (!save.isSaving && !save.wasSaved) return null
  return (
    <p role="status" className="flex items-center gap-1.5 text-xs text-muted-foreground">
      {save.isSaving ? (
        <Spinner className="size-3.5" />
      ) : (
        <Check aria-hidden className="size-3.5" />
      )}
      {save.isSaving
        ? t("settings.preference_saving", "Saving…")
        : t("settings.preference_saved", "Saved")}
    </p>
  )
}
