import { useEffect, useState } from "react"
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
  const [leave, setLeave] = useState<() => void>()
  useLeaveGuard({ isUnsaved: () => isUnclaimed, ask: (next) => setLeave(() => next) })
  useEffect(() => {
    if (isUnclaimed || !leave) return
    setLeave(undefined)
    // Claimed while it asked: nothing is left to ask about. What failed has to be seen.
    if (isClaimed) leave()
  }, [isUnclaimed, isClaimed, leave])
  return (
    <AbandonDialog
      open={isUnclaimed && leave !== undefined}
      onStay={() => setLeave(undefined)}
      onLeave={() => leave?.()}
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
      onConfirm={onLeave}
    />
  )
}
