import { expect, it } from "vitest"
import { proposalView } from "./proposalView"

it.each([
  ["toggle_relay", "device", { channel: 2, state: "on" }, "relay: #2, ON"],
  ["toggle_relay", "device", { channel: 2 }, "relay: #2"],
  ["toggle_relay", "device", { channel: 0, value: false }, "relay: #0, OFF"],
  ["toggle_relay", "device", { value: "ON" }, "relay: ON"],
  ["toggle_relay", "device", { value: 1 }, "relay: ON"],
  ["toggle_relay", "device", { state: "auto" }, "relay: auto"],
  ["set_output_pwm", "device", { channel: 1, duty: 40 }, "pwm: #1, 40 %"],
  ["toggle_relay", "device", { channel: { toString: 1 } }, 'relay: #{"toString":1}'],
  ["set_setpoint", "device", { metric: "co2", value: 900 }, "setpoint: metric_co2, 900 ppm"],
  ["set_threshold", "device", { metric: "ph", min: 10 }, "threshold: ph, 10 – —"],
  ["reboot", "device", {}, "reboot: "],
  ["create_task", "entity", { arguments: { name: "Water" } }, "create task: «Water»"],
  ["create_room_3d", "entity", { arguments: {} }, "create room_3d: "],
  ["attach_tags", "entity", { arguments: { tag_slugs: [..."abcde"] } }, "attach tag: a, b, c, +2"],
  ["pause_automation", "entity", { arguments: { slug: "x" } }, "automation: «x»"],
  ["assign_devices_to_room", "entity", { arguments: { device_ids: ["a"] } }, "assign room: ×1"],
  ["send_task", "entity", undefined, "send_task: "],
] as const)("shows %s (%s %j) as %s", (action, kind, payload, shown) => {
  const { labelKeys, rawLabel, chips } = proposalView(action, kind, payload)
  const short = (key: string) => key.replace("ai_chat.mut.", "")
  const label = labelKeys.map(short).join(" ") || rawLabel
  const values = chips.map(({ text, textKey }) => text ?? short(textKey ?? ""))
  expect(`${label}: ${values.join(", ")}`).toBe(shown)
})
