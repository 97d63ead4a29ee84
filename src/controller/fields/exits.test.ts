import { describe, expect, it } from "vitest"
import { useExitsForm } from "./exitsForm"
import { useExit3Form } from "./forms"
import {
  buildExitTimerPayload,
  DISABLED_EXIT_TIMER,
  type ExitTimer,
  parseExitTimerSchedule,
} from "./model/exitTimers"

const timer: ExitTimer = { ...DISABLED_EXIT_TIMER, enabled: true, on_h: 6, off_h: 8, off_s: 5 }
const schedule = [timer, { ...timer, enabled: false }, ...Array(10).fill(DISABLED_EXIT_TIMER)]

describe("an exit's timer schedule", () => {
  const payload = buildExitTimerPayload(2, schedule)

  it("travels as 84 keys, disabled timers as zeros", () => {
    expect(Object.keys(payload)).toHaveLength(84)
    expect(payload).toMatchObject({ exit2_t1_on_h: 6, exit2_t2_on_h: 0, exit2_t12_off_s: 0 })
    expect(parseExitTimerSchedule(payload, 2)).toEqual([
      timer,
      ...Array(11).fill(DISABLED_EXIT_TIMER),
    ])
  })

  it.each([
    ["exit2_t12_off_s", 60],
    ["exit2_t1_on_h", 1.5],
    ["exit2_t1_on_h", 24],
    ["exit2_t3_enabled", "true"],
    ["exit2_t7_on_m", undefined],
  ])("is unknown as a whole when %s is %s", (key, value) => {
    expect(parseExitTimerSchedule({ ...payload, [key]: value }, 2)).toBeUndefined()
  })

  it("takes exactly 12 timers", () => {
    expect(() => buildExitTimerPayload(1, [timer])).toThrow("Timer schedule requires 12 timers")
  })
})

describe("the four exits as one form", () => {
  it("sends an exit's edit alone, and shows at once that it was saved", () => {
    const form = useExitsForm("controller")
    const state = () => form.getState()
    state().hydrateReported({ e1_profile: "timer", e3_heat_day: 20 })
    state().setValue("e3_heat_day", 22)
    expect(state()).toMatchObject({ e3_heat_day: 22, isDirty: true })

    const snapshot = state().getSaveSnapshot(state())
    expect(snapshot.values).toEqual({ e3_heat_day: 22 })
    snapshot.markSaved()
    expect(useExit3Form("controller").getState().isDirty).toBe(false)
    expect(state()).toMatchObject({ isDirty: false, hasRemoteUpdatePending: true })

    state().reset({ e1_profile: "manual" })
    expect(state()).toMatchObject({ e1_profile: "manual", hasRemoteUpdatePending: false })
    expect(state().e3_heat_day).toBeUndefined()
  })
})
