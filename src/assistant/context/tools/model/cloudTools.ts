const CLOUD_TOOL_FOR_LOCAL = new Map([
  ["get_telemetry", "get_device_metrics"],
  ["get_history", "get_device_history"],
  ["list_rooms", "list_rooms"],
  ["set_relay", "propose_action"],
  ["create_alert", "create_notification_automation"],
])

const DEVICE_TOOLS = [
  "get_devices",
  "get_device_metrics",
  "get_device_history",
  "get_alarms",
  "analyze_pattern",
  "forecast_metric",
  "propose_action",
  "get_scheduled_actions",
  "cancel_scheduled_action",
]
const ROOM_TOOLS = [
  "list_rooms",
  "create_room",
  "update_room",
  "delete_room",
  "list_rooms_3d",
  "create_room_3d",
  "update_room_3d",
  "delete_room_3d",
]
const TAG_TOOLS = [
  "list_tags",
  "list_entity_subrefs",
  "find_entities_by_tags",
  "get_entity_tags",
  "attach_tags",
  "detach_tags",
  "create_tag",
]
const AUTOMATION_TOOLS = [
  "create_threshold_automation",
  "create_schedule_automation",
  "create_notification_automation",
  "list_automations",
  "delete_automation",
]
const ANALYTICS_TOOLS = ["compare_devices", "metric_trend"]
const DIAGNOSTIC_TOOLS = ["get_recent_events", "get_action_runs", "diagnose_device"]

const EVERY_GROUP = [
  ...DEVICE_TOOLS,
  ...ROOM_TOOLS,
  ...TAG_TOOLS,
  ...AUTOMATION_TOOLS,
  ...ANALYTICS_TOOLS,
  ...DIAGNOSTIC_TOOLS,
]

const CLOUD_TOOLS_BY_TAB = new Map([
  ["chat", EVERY_GROUP],
  ["overview", EVERY_GROUP],
  ["rooms", [...DEVICE_TOOLS, ...ROOM_TOOLS, ...TAG_TOOLS]],
  ["devices", [...DEVICE_TOOLS, ...TAG_TOOLS, ...ANALYTICS_TOOLS, ...DIAGNOSTIC_TOOLS]],
  ["history", [...DEVICE_TOOLS, ...ANALYTICS_TOOLS, ...DIAGNOSTIC_TOOLS]],
  ["organizer", [...ROOM_TOOLS, ...TAG_TOOLS, ...AUTOMATION_TOOLS]],
  ["automation", [...TAG_TOOLS, ...AUTOMATION_TOOLS]],
])

const MUTATING_CLOUD_TOOLS = new Set([
  "propose_action",
  "cancel_scheduled_action",
  "attach_tags",
  "detach_tags",
  "create_tag",
  "create_room",
  "update_room",
  "delete_room",
  "create_room_3d",
  "update_room_3d",
  "delete_room_3d",
  "create_threshold_automation",
  "create_schedule_automation",
  "create_notification_automation",
  "delete_automation",
])

/** What the assistant may use for one question, sorted by character code. */
export function computeApprovedTools(
  localTools: readonly string[],
  tab?: string,
  mode: "ask" | "agent" = "agent",
): string[] {
  const mapped = localTools.flatMap((name) => CLOUD_TOOL_FOR_LOCAL.get(name) ?? [])
  const offered = new Set([...mapped, ...(CLOUD_TOOLS_BY_TAB.get(tab ?? "") ?? [])])
  return [...offered].filter((name) => mode === "agent" || !MUTATING_CLOUD_TOOLS.has(name)).sort()
}
