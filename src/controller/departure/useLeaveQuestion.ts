import { useCallback, useRef } from "react"
import { useAskBeforeClosing } from "@/controller/panel"
import { askUnsaved, useLeaveGuard } from "@/core/navigation"
import { leaveField } from "@/core/platform"

interface LeaveQuestion {
  isUnsaved(): boolean
  /** Calls `leave` at once, or when the user has agreed. */
  ask(leave: () => void): void
}

/** Puts the same question to whoever closes the dashboard, goes back or leaves the page. */
export function useLeaveQuestion(question: LeaveQuestion): void {
  const latest = useRef(question)
  latest.current = question

  useAskBeforeClosing(
    useCallback((close: () => void) => {
      leaveField()
      latest.current.ask(() => askUnsaved(close))
    }, []),
  )
  useLeaveGuard({
    isUnsaved() {
      leaveField()
      return question.isUnsaved()
    },
    ask: question.ask,
  })
}
