import { expect, it } from "vitest"
import { exitFunctionKey, exitTimerCount, getExitInfo } from "./exitLookups"
import { exitProfileMeta } from "./profileTable"

it.each([
  [{ exit2_t7_enabled: true }, 7],
  [{ exit2_t12_enabled: false, exit2_t12_off_s: 5, exit2_t3_enabled: true }, 12],
  [{ exit2_t9_on_h: "5", exit1_t9_on_h: 5 }, 1],
  [{}, 1],
])("%o uses timers up to %i", (values, count) => {
  expect(exitTimerCount(values, 2)).toBe(count)
})

it.each(["", "toString", undefined, "pump"])("shows the profile %s as unknown", (id) => {
  expect(exitProfileMeta(id)).toMatchObject({ category: "unknown" })
})

it("takes the category from the profile and the mode from the profile's own function", () => {
  const values = { e1_profile: "co2_sensor", e1_func: "humify", e1_waters_func: "cool" }
  expect(getExitInfo(values, 1)).toMatchObject({ mode: "humify", modeMeta: { category: "sensor" } })
  expect(getExitInfo({ ...values, e1_profile: "water_sensor" }, 1).mode).toBe("cool")
  expect(exitFunctionKey({}, 4)).toBe("e4_func")
})
