import { useEffect } from "react"
import { ConfirmDialog } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { useUnsavedStore } from "./unsaved"

/** Stands once, in the frame, and asks for all forms. */
export function UnsavedQuestion() {
  const { t } = useTranslation()
  const { forms, goOn } = useUnsavedStore()
  useEffect(() => {
    // Saved while it asked: nothing is left to ask about.
    if (forms === 0) agree()
  }, [forms])
  // The session may end while it asks. In the next one, the router no longer knows that way.
  useEffect(() => stay, [])
  return (
    <ConfirmDialog
      data-testid="unsaved-confirm"
      open={goOn !== undefined}
      onOpenChange={(open) => !open && stay()}
      title={t("organizer.unsaved_confirm")}
      confirmLabel={t("common.close")}
      cancelLabel={t("settings.cancel")}
      onConfirm={agree}
    />
  )
}

const stay = () => useUnsavedStore.setState({ goOn: undefined })

function agree() {
  const { goOn } = useUnsavedStore.getState()
  stay()
  goOn?.()
}
