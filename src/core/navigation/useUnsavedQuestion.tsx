import { type ReactNode, useState } from "react"
import { ConfirmDialog } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { useLeaveGuard } from "./useLeaveGuard"

interface UnsavedQuestionControl {
  /** Calls `close` at once, or when the user has agreed to lose what is typed. */
  requestClose(close: () => void): void
  question: ReactNode
}

/**
 * Asks before a form goes with what was typed in it: when it is closed, and when anything leaves the
 * screen under it, such as a tap on a notification.
 */
export function useUnsavedQuestion(isUnsaved: boolean): UnsavedQuestionControl {
  const { t } = useTranslation()
  const departure = useLeaveGuard(isUnsaved)
  const [close, setClose] = useState<() => void>()
  // A save that ends meanwhile has answered the question.
  if (close && !isUnsaved) setClose(undefined)
  const goOn = departure.proceed ?? close

  function stay() {
    departure.reset?.()
    setClose(undefined)
  }
  return {
    requestClose: (next) => (isUnsaved ? setClose(() => next) : next()),
    question: (
      <ConfirmDialog
        data-testid="unsaved-confirm"
        open={goOn !== undefined}
        onOpenChange={(open) => !open && stay()}
        title={t("organizer.unsaved_confirm")}
        confirmLabel={t("common.close")}
        cancelLabel={t("settings.cancel")}
        onConfirm={() => goOn?.()}
      />
    ),
  }
}

/** For a form that closes without a question: little is lost there, and it was meant. */
export function UnsavedQuestion({ isUnsaved }: { isUnsaved: boolean }) {
  return useUnsavedQuestion(isUnsaved).question
}
