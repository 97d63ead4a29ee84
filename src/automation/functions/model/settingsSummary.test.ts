import { expect, it } from "vitest"
import type { LogicPort } from "@/automation/flows"
import { testNode, wire } from "@/automation/flows/testing"
import { i18n } from "@/i18n"
import { settingsSummary } from "./settingsSummary"

const number = (value: number) => ({ type: "number", default: value })

it.each([
  [
    "an emptied target",
    "logic.thermostat",
    { subtype: "dehumidifier", target: null, hysteresis: 2 },
    { target: number(25), hysteresis: number(1) },
    "target 25 %RH · hysteresis (deadband) 2 %RH · not connected: humidity",
  ],
  [
    "a day and a night that differ behind one field",
    "logic.fan",
    {},
    { active_temp_set: number(25), idle_temp_set: number(21) },
    "temperature target 25 / 21 °C",
  ],
  ["an emptied time", "logic.delay", { delay: "" }, { delay: { default: "00:10" } }, "delay 00:10"],
  ["no hours", "schedule.window", { ranges: [""] }, { ranges: {} }, "active schedules —"],
  [
    "recipients",
    "notification.event",
    { tag_selector: { any_of: ["night", "crew"] } },
    { tag_selector: { type: "object" } },
    "recipients (tags) night, crew",
  ],
])("names what applies with %s", (_, capability, settings, properties, expected) => {
  const inputs: Record<string, LogicPort["type"]> =
    capability === "logic.thermostat" ? { sensor: "FLOAT", outside: "FLOAT" } : {}
  const node = testNode("node", { capability, settings, inputs })
  node.data.json_schema = { properties }
  expect(settingsSummary(node, [], i18n.t).replaceAll("\u00a0", " ")).toBe(`node: ${expected}`)
})

it("says nothing of a node that has nothing to set and all it needs", () => {
  const node = testNode("relay", { capability: "device.relay.set", inputs: { in: "BOOLEAN" } })
  expect(settingsSummary(node, [wire("timer", "relay")], i18n.t)).toBe("")
})
