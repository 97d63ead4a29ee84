import { useEffect, useState } from "react"
import type { PlacedProposal } from "@/assistant/conversation/state"
import { isEndToEndMode } from "@/core/config"

/** The demo shows two proposals wherever a conversation has none. */
export function useDemoProposals(proposals: PlacedProposal[]): PlacedProposal[] {
  const [demo, setDemo] = useState<PlacedProposal[]>([])
  useEffect(() => {
    if (!isEndToEndMode()) return
    void import("./demoProposals").then((loaded) =>
      setDemo(loaded.DEMO_SCHEDULE_PROPOSALS.map((one) => ({ ...one, after: 0 }))),
    )
  }, [])
  return proposals.length > 0 ? proposals : demo
}
