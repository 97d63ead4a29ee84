import { expect, it } from "vitest"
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
    "target 25 %RH, hysteresis (deadband) 2 %RH",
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
  const node = testNode("node", { capability, settings })
  node.data.json_schema = { properties }
  const { values } = settingsSummary(node, [], i18n.t)
  const text = values.map(({ label, value }) => `${label} ${value}`).join(", ")
  expect(text.replaceAll("\u00a0", " ")).toBe(expected)
})

it("names the inputs that nothing is wired to, where the node needs them", () => {
  const node = testNode("dryer", {
    capability: "logic.thermostat",
    settings: { subtype: "dehumidifier" },
    inputs: { sensor: "FLOAT", outside: "FLOAT" },
  })
  expect(settingsSummary(node, [], i18n.t).silent).toEqual(["humidity"])
  expect(settingsSummary(node, [wire("meter", "dryer")], i18n.t).silent).toEqual([])
})
