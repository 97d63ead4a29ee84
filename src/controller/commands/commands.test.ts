import { beforeEach, describe, expect, it } from "vitest"
import { EXIT_PROFILE_OPTIONS } from "@/controller/fields"
import { useFwOtaEventsStore } from "./fwOtaEvents"
import {
  type ControllerVariant,
  filterProfileOptions,
  variantFromDashboardId,
} from "./model/profiles"

it.each<[ControllerVariant | undefined, number, string[]]>([
  ["ac_ec", 3, ["water_sensor", "fan_in", "fan_out"]],
  ["ac_ec", 2, ["water_sensor"]],
  ["ec", 2, ["water_sensor", "fan_in", "fan_out"]],
  [undefined, 1, []],
  [undefined, 4, ["fan_in", "fan_out"]],
])("a controller %s doesn't offer exit %i what it can't do", (variant, exit, missing) => {
  const options = EXIT_PROFILE_OPTIONS.map((value) => ({ value }))
  const offered = filterProfileOptions(options, variant, exit)
  expect(offered).toEqual(options.filter(({ value }) => !missing.includes(value)))
})

it.each([
  ["  VELKOR_MORVIK_EC ", "ec"],
  ["velkor_morvik_ac_ec", "ac_ec"],
  ["tavrin_ac_ec", undefined],
  [null, undefined],
])("the dashboard %s is of the variant %s", (id, variant) => {
  expect(variantFromDashboardId(id)).toBe(variant)
})

describe("firmware update events", () => {
  const store = useFwOtaEventsStore.getState
  beforeEach(() => store().noteStart("d1"))

  it.each([
    [
      { action: "stm32_ota", target: "other", phase: "downloading", pct: "45" },
      { f427: { phase: "downloading", pct: 45 } },
    ],
    [
      { action: "stm32_ota", target: "stm32f030", phase: "failed", pct: "", version: "" },
      { f030: { phase: "failed" } },
    ],
    [
      { action: "ota", phase: "booted", version: "2.1.0", pct: "abc" },
      { c3: { phase: "booted", version: "2.1.0" } },
    ],
    [{ action: "ota", phase: "" }, {}],
    [{ action: "restart", phase: "done" }, {}],
  ])("%o leaves %o", (push, expected) => {
    store().applyWsEvent(push)
    const events = Object.entries(store().events).map(([id, { at, ...event }]) => [id, event])
    expect(Object.fromEntries(events)).toEqual(expected)
  })

  it("keeps them while the same controller's dashboard closes and opens", () => {
    store().follow("d1")
    store().applyWsEvent({ action: "ota", phase: "downloading" })
    store().follow("d1")
    expect(store().events.c3?.phase).toBe("downloading")
    store().follow("d2")
    expect(store().events).toEqual({})
  })
})
