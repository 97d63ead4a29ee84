import { type RefObject, useEffect, useRef } from "react"
import { isScheduledActionExpired, type ScheduleProposal } from "@/assistant/proposals/schedule"
import { serviceNow } from "@/core/clock"

/** What the assistant proposed during a call lay out of sight, and waits for an answer. */
export function useProposalsAfterCall(
  list: RefObject<HTMLElement | null>,
  proposals: ScheduleProposal[],
  isCalling: boolean,
) {
  const wasCalling = useRef(isCalling)
  useEffect(() => {
    const hasEnded = wasCalling.current && !isCalling
    wasCalling.current = isCalling
    const open = proposals.find(
      (one) => one.status === "pending" && !isScheduledActionExpired(one, serviceNow()),
    )
    if (!hasEnded || !open) return
    const card = `[data-testid="schedule-proposal-${open.scheduled_action_id}"]`
    // Only then has the list, which the end of the call changes too, been scrolled to its end.
    requestAnimationFrame(() =>
      list.current?.querySelector(card)?.scrollIntoView({ block: "center" }),
    )
  }, [list, proposals, isCalling])
}
