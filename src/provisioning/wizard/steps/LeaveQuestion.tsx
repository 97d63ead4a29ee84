import { useLeaveGuard } from "@/core/navigation"
import { ConfirmDialog } from "@/core/ui"
import { useTranslation } from "@/i18n"

interface LeaveQuestionProps {
  isRunning: boolean
  isClaimed: boolean
}

/** A controller that registers while nobody claims it can only be found again after a reset. */
export function LeaveQuestion({ isRunning, isClaimed }: LeaveQuestionProps) {
  const isUnclaimed = isRunning && !isClaimed
  const departure = useLeaveGuard(isUnclaimed, isClaimed)
  return (
    <AbandonDialog
      open={isUnclaimed && departure.state === "blocked"}
      onStay={() => departure.reset?.()}
      onLeave={() => departure.proceed?.()}
    />
  )
}

interface AbandonDialogProps {
  open: boolean
  onStay: () => void
  onLeave: () => void
}

export function AbandonDialog({ open, onStay, onLeave }: AbandonDialogProps) {
  const { t } = useTranslation()
  return (
    <ConfirmDialog
      data-testid="prov-leave"
      open={open}
      onOpenChange={(next) => !next && onStay()}
      title={t("provisioning.leave.title")}
      description={t("provisioning.leave.body")}
      confirmLabel={t("provisioning.leave.leave")}
      cancelLabel={t("provisioning.leave.stay")}
      destructive
      onConfirm={() => {
        onLeave()
        // Closing the question would call the departure off again: it ends with the step.
        return new Promise(() => {})
      }}
    />
  )
}
