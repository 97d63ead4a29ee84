import type { ScheduleProposal } from "@/assistant/proposals/schedule"
import { ScheduleProposalCard } from "./ScheduleProposalCard"

const proposal: ScheduleProposal = {
  scheduled_action_id: "preview",
  conversation_id: "preview",
  device_id: null,
  action_type: "toggle_relay",
  kind: "device",
  payload: { channel: 2, state: "on" },
  preview_text: "Switch the work light of Flower tent on.",
  status: "pending",
  created_at: new Date().toISOString(),
  expires_at: new Date(Date.now() + 90_000).toISOString(),
}
const card = (changes: Partial<ScheduleProposal>) => (
  <ScheduleProposalCard proposal={{ ...proposal, ...changes }} />
)

export const previews = {
  Waiting: card({}),
  Expired: card({ expires_at: proposal.created_at }),
  Executed: card({ status: "executed" }),
  Failed: card({ status: "failed", error_message: "The controller didn't accept it" }),
  "An action without a name": card({ action_type: "recalibrate_everything_at_once", payload: {} }),
}
