import { type LeaveGuard, useLeaveGuard } from "@/core/navigation"
import { leaveField } from "@/core/platform"

/** Also about a field that is still being edited. */
export function useLeaveQuestion({ isUnsaved, ask }: LeaveGuard): void {
  useLeaveGuard({
    isUnsaved() {
      leaveField()
      return isUnsaved()
    },
    ask,
  })
}
