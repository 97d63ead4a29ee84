/*
 * Checks the rules for controls as tables of input and result: when a notice may be switched on,
 * how triggers are grouped, and how an exit is named.
 */
import { expect, it } from "vitest"
import { i18n } from "@/i18n"
import { decorateControlName } from "./controlText"
import { exitGuard, exitOfManualControl } from "./exitControl"
import { groupTriggersByDomain, type TriggerRecord } from "./trigger"

// An undefined flag never allows anything: "auto" needs the manual flag to be known as false, and
// the other two need it to be true.
it.each([
  ["manual_on", true, true, "allowed"],
  ["manual_on", false, true, "need_on"],
  ["manual_on", undefined, true, "need_on"],
  ["manual_on", true, undefined, "need_manual"],
  ["manual_off", false, true, "allowed"],
  ["manual_off", true, true, "need_off"],
  ["manual_off", false, false, "need_manual"],
  ["auto", true, false, "allowed"],
  ["auto", false, true, "need_auto"],
  ["auto", false, undefined, "need_auto"],
] as const)("guards %s with the output %s and manual %s: %s", (expected, on, manual, result) => {
  const guard = exitGuard(expected, on, manual)
  expect(guard.allowed ? "allowed" : guard.block).toBe(result)
})

it("lists controls by domain and leaves the sensors' alarms out", () => {
  // Only `condition:x` brings its domain; the others get theirs from the `subref`. The alarm falls
  // under telemetry, which isn't listed, and `control:e5_manual` has no domain at all.
  const rows = ["condition:x", "output:fan_in", "alarm:t1", "control:e5_manual", "output:e1"].map(
    (subref) => ({ subref, domain: subref === "condition:x" ? "general" : undefined }),
  ) as TriggerRecord[]
  const listed = groupTriggersByDomain(rows).map((group) => group.rows.map((row) => row.subref))
  // The groups follow the order of the domains, fan before general before exits, and not that of
  // the rows.
  expect(listed).toEqual([["output:fan_in"], ["condition:x"], ["output:e1"]])
  expect(exitOfManualControl("control:e5_manual")).toBeUndefined()
})

it.each([
  [{ e3_profile: "co2_sensor", e3_func: "heat" }, "Heater — Heat"],
  [{ e3_profile: "timer" }, "Heater — Timer"],
  [{ e3_profile: "disabled" }, "Heater"],
  [undefined, "Heater"],
])("names an exit with what it does: %j", (exits, expected) => {
  const name = decorateControlName("output:e3", "Exit 3", exits as never, { 3: "Heater" }, i18n.t)
  expect(name).toBe(expected)
})
