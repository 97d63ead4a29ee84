import type { ScheduledAction } from "./model/scheduledAction"

const shared = {
  tenant_id: "demo-tenant",
  conversation_id: "demo-conversation",
  proposed_by: "assistant",
  device_id: "demo-device",
  created_at: "2026-01-12T08:00:00Z",
}

const ACTIONS: [ScheduledAction, ScheduledAction] = [
  {
    ...shared,
    scheduled_action_id: "demo-pending",
    action_type: "toggle_relay",
    payload: { channel: 2, state: "on" },
    preview_text: "Switch exit 2 on",
    status: "pending",
  },
  {
    ...shared,
    scheduled_action_id: "demo-executed",
    action_type: "set_setpoint",
    payload: { metric: "co2", value: 900 },
    preview_text: "Set the CO₂ target to 900 ppm",
    status: "executed",
    executed_at: "2026-01-12T08:05:00Z",
  },
]

export function listDemoActions(status: string | undefined, limit: number): ScheduledAction[] {
  return ACTIONS.filter((action) => !status || action.status === status).slice(0, limit)
}

export function answerDemoAction(id: string, answer: Partial<ScheduledAction>): ScheduledAction {
  return { ...ACTIONS[0], scheduled_action_id: id, ...answer }
}
