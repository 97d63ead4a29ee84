import { useLeaveGuard } from "@/core/navigation"
import { ConfirmDialog } from "@/core/ui"
import { useTranslation } from "@/i18n"

/** A drawing exists nowhere else until it is saved: one stray press of "back" must not end it. */
export function LeaveQuestion({ isUnsaved }: { isUnsaved: boolean }) {
  const { t } = useTranslation()
  const departure = useLeaveGuard(isUnsaved)
  return (
    <ConfirmDialog
      data-testid="logic-leave"
      open={isUnsaved && departure.state === "blocked"}
      onOpenChange={(open) => !open && departure.reset?.()}
      title={t("organizer.unsaved_confirm")}
      confirmLabel={t("common.close")}
      cancelLabel={t("settings.cancel")}
      destructive
      onConfirm={() => {
        departure.proceed?.()
        // Closing the question would call the departure off again: it ends with the screen.
        return new Promise(() => {})
      }}
    />
  )
}
