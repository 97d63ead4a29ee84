import { describe, expect, it } from "vitest"
import { presetActivityEvents } from "./activityEvents"
import { type DeliveryInputs, deliveryState, type PresetState } from "./delivery"
import { type PresetRefusal, refusalOf } from "./refusal"

describe("the state of the active preset", () => {
  const applied: DeliveryInputs = {
    activePresetId: "p",
    activeState: "unconfirmed",
    application: { presetId: "p", presetName: "P", commandIds: ["a", "b"] },
    statuses: ["success", "pending"],
    statusesFailed: false,
  }
  it.each<[string, Partial<DeliveryInputs>, PresetState]>([
    ["a command still running", {}, "pending"],
    ["statuses not read yet", { statuses: undefined }, "pending"],
    ["one command replaced", { statuses: ["superseded", "pending"] }, "failed"],
    ["unreadable statuses", { statuses: undefined, statusesFailed: true }, "unconfirmed"],
    [
      "all commands done",
      { statuses: ["success", "success"], activeState: "modified" },
      "modified",
    ],
    ["a controller that already matches", { activeState: "matched" }, "matched"],
    ["another preset in use", { activePresetId: "q" }, "unconfirmed"],
    ["nothing applied from here", { application: undefined, activeState: "none" }, "none"],
  ])("with %s", (_, change, expected) => {
    expect(deliveryState({ ...applied, ...change })).toBe(expected)
  })
})

it.each<[unknown, number, PresetRefusal]>([
  [
    "apply_validation_failed:co2_setpoint, disperse_min",
    422,
    { kind: "invalid-fields", fields: "co2_setpoint, disperse_min" },
  ],
  ["preset_changed", 409, { kind: "changed" }],
  ["preset_name_taken", 409, { kind: "name-taken" }],
  ["preset_payload_invalid: empty", 422, { kind: "invalid" }],
  [{ error_code: "preset_changed" }, 500, { kind: "other" }],
])("reads the refusal %o with status %i", (detail, status, expected) => {
  expect(refusalOf(detail, status)).toEqual(expected)
})

it("records one event for a schedule, and none for what isn't applied", () => {
  const payload = {
    exit2_t3_on_h: 1,
    co2_setpoint: 900,
    exit2_t3_off_m: 2,
    exit2_t13_on_h: 1,
    cal_light: 1,
    e4_name: "Pump",
  }
  const controls = presetActivityEvents(payload, "d1").map((event) => event.controlId)
  expect(controls).toEqual(["exit2.timer3.schedule", "co2_setpoint", "e4_name"])
})
