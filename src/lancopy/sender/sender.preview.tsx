/*
 * Renders `SenderSteps` in a card for fixed views, one for each preview, without a flow or a store
 * behind them.
 */
import { OptionCard } from "@/core/ui"
import { SenderSteps } from "./SenderSteps"
import type { SenderView } from "./senderController"
import { SenderError } from "./senderError"

/**
 * The methods do nothing, so pressing a button leaves the preview as it is.
 */
const controller = {
  cancel: () => {},
  confirmCode: () => {},
  declineCode: () => {},
  reset: () => {},
}

const shown = (view: Exclude<SenderView, { phase: "idle" }>) => (
  <OptionCard title="">
    <SenderSteps view={view} controller={controller} />
  </OptionCard>
)

/**
 * Lacks `warnings` and `outcome`, which the preview that spreads it has to add.
 */
const RESULT = { domains: ["areas" as const], files: 4, missing: 0 }

export const previews = {
  "Working out what to send": shown({ phase: "sending", sent: 0, total: 0 }),
  Sending: shown({ phase: "sending", sent: 3, total: 4 }),
  "The desktop has another account": shown({
    phase: "failed",
    error: new SenderError("NOTHING_TO_SEND", { skipped: { areas: "ACCOUNT_MISMATCH" } }),
  }),
  "Connection lost at the end": shown({
    phase: "done",
    result: { ...RESULT, warnings: ["LOW_DISK"], outcome: "unknown" },
  }),
  "Cancelled while the desktop decided": shown({ phase: "cancelled", whileWaiting: true }),
}
