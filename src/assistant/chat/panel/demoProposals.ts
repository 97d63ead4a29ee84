/*
 * Holds two sample proposals, both pending in the same conversation, that cover the two kinds: one
 * for a device and one for an entity.
 */
import type { ScheduleProposal } from "@/assistant/proposals/schedule"

/**
 * Spread first in each entry, so a field written in the entry itself would win.
 */
const shared = {
  conversation_id: "demo-conv-001",
  status: "pending",
  created_at: "2026-06-10T08:00:00Z",
}

/**
 * The payload differs by kind: the device entry carries a channel and a state, the entity entry a
 * tool's name and arguments, with device_id null. The ids must differ, as they serve as React
 * keys.
 */
export const DEMO_SCHEDULE_PROPOSALS: ScheduleProposal[] = [
  {
    ...shared,
    scheduled_action_id: "demo-sa-001",
    device_id: "demo-device-001",
    action_type: "toggle_relay",
    kind: "device",
    payload: { channel: 2, state: "on" },
    preview_text: "Encender el relé 2 (ventilador) del device demo",
  },
  {
    ...shared,
    scheduled_action_id: "demo-sa-002",
    device_id: null,
    action_type: "create_task",
    kind: "entity",
    payload: { tool_name: "create_task", arguments: { name: "Regar sala 2" } },
    preview_text: "Crear tarea «Regar sala 2» para mañana 09:00",
  },
]
