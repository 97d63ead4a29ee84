import { QueryClient } from "@tanstack/react-query"
import { AxiosError } from "axios"
import { toast } from "sonner"
import { beforeEach, describe, expect, it, vi } from "vitest"
import { registerActivityRecorder } from "@/core/activity"
import { client } from "@/core/http"
import { useDashboardTelemetryStore } from "@/live/telemetry"
import { makeSetpointUpdater } from "./client"
import { hasOtherTargets, receivedSlice } from "./model/document"
import { isNetworkError, saveSetpoint, setpointKey, type ValidationSchema } from "./save"

const document = { targets: { co2_setpoint: 800 }, reported_targets: { co2_setpoint: 800 } }
const options = {
  updateFn: makeSetpointUpdater(["co2_setpoint"], "CO2", "co2_fan.co2"),
  successMessage: "CO₂ settings saved successfully",
  errorFallback: "Failed to save CO₂ settings",
}

describe("saving a setpoint", () => {
  const cache = new QueryClient()
  const sent = vi.fn()
  const cached = () => cache.getQueryData(setpointKey("d1"))

  beforeEach(() => {
    sent.mockReset()
    cache.clear()
    cache.setQueryData(setpointKey("d1"), document)
    client.defaults.adapter = async (config) => {
      sent(config.method, config.url, JSON.parse(config.data), cached())
      return { data: { command_ids: ["c1"] }, status: 200, statusText: "", headers: {}, config }
    }
  })

  it("sends the changed keys alone, records them first, and shows the new target at once", async () => {
    const recorded = vi.fn().mockRejectedValue(new Error("log is full"))
    const unregister = registerActivityRecorder(recorded)
    const success = vi.spyOn(toast, "success")
    await saveSetpoint(cache, "d1", { co2_setpoint: 900 }, options)
    unregister()
    expect(recorded.mock.calls[0]?.[0]).toEqual([
      {
        eventType: "control_touched",
        screenId: "co2_fan.co2",
        deviceId: "d1",
        controlId: "co2_setpoint",
      },
    ])
    expect(sent).toHaveBeenCalledExactlyOnceWith(
      "put",
      "/devices/d1/setpoint",
      { co2_setpoint: 900 },
      { ...document, targets: { co2_setpoint: 900 } },
    )
    expect(success).toHaveBeenCalledWith("CO₂ settings saved successfully")
    expect(useDashboardTelemetryStore.getState().frozenFields.size).toBe(0)
  })

  const refused: ValidationSchema = {
    safeParse: () => ({
      success: false,
      error: { issues: [{ path: ["co2_setpoint"], message: "too high" }] },
    }),
  }
  it.each([
    ["an invalid value", { ...options, schema: refused }, "co2_setpoint"],
    [
      "the service's refusal",
      { ...options, updateFn: () => Promise.reject(new Error("Controller is gone")) },
      "Controller is gone",
    ],
    [
      "a patch without a writable key",
      { ...options, updateFn: makeSetpointUpdater(["other"], "CO2", "co2_fan.co2") },
      "Empty CO2 payload: no valid CO2 fields provided for update",
    ],
  ])("brings the old target back after %s and says why", async (_, failing, message) => {
    const error = vi.spyOn(toast, "error")
    await expect(saveSetpoint(cache, "d1", { co2_setpoint: 900 }, failing)).rejects.toThrow(message)
    expect(cached()).toEqual(document)
    expect(error).toHaveBeenCalledWith(expect.stringContaining(message))
    expect(sent).not.toHaveBeenCalled()
  })

  it.each([
    [-50, true],
    [-80, false],
  ])("counts as saved after a lost answer when the service holds it: %s", async (held, isSaved) => {
    const data = { targets: { co2_setpoint: 900, co2_hysteresis: held } }
    client.defaults.adapter = async (config) => {
      return { data, status: 200, statusText: "", headers: {}, config }
    }
    const updateFn = () => Promise.reject(new AxiosError("Network Error"))
    const patch = { co2_setpoint: 900, co2_hysteresis: -50 }
    const save = saveSetpoint(cache, "d1", patch, { ...options, updateFn })
    if (isSaved) await save
    else await expect(save).rejects.toThrow("Network Error")
  })

  it("keeps what was read while a save that then failed was on its way", async () => {
    const read = { targets: { co2_setpoint: 700 }, reported_targets: { co2_setpoint: 700 } }
    const updateFn = async () => {
      cache.setQueryData(setpointKey("d1"), read)
      throw new Error("Controller is gone")
    }
    const save = saveSetpoint(cache, "d1", { co2_setpoint: 900 }, { ...options, updateFn })
    await expect(save).rejects.toThrow()
    expect(cached()).toEqual(read)
  })
})

it.each([
  [new Error("timeout of 1000ms exceeded"), true],
  [new Error("Request failed with status code 500"), false],
  ["network", false],
])("tells whether %s is a network error", (error, expected) => {
  expect(isNetworkError(error)).toBe(expected)
})

describe("what the controller reports", () => {
  const keys = ["co2_setpoint", "co2_hysteresis"]
  const issueOn = (...path: string[]): ValidationSchema => ({
    safeParse: () => ({ success: false, error: { issues: [{ path, message: "" }] } }),
  })
  it.each([
    ["no report at all", undefined, undefined, {}],
    ["a null", { co2_setpoint: null, co2_hysteresis: -80 }, undefined, { co2_hysteresis: -80 }],
    ["no number", { co2_setpoint: Number.NaN }, undefined, {}],
    [
      "an invalid value",
      { co2_setpoint: 1, co2_hysteresis: -80 },
      issueOn("co2_setpoint"),
      { co2_hysteresis: -80 },
    ],
    ["an invalid whole", { co2_setpoint: 1, co2_hysteresis: -80 }, issueOn(), {}],
    ["keys of others", { light_on_h: 3 }, undefined, {}],
  ])("leaves out %s", (_, reported_targets, schema, expected) => {
    const targets = { co2_setpoint: 700 }
    expect(receivedSlice({ targets, reported_targets }, keys, schema)).toEqual(expected)
  })
})

it.each([
  [{ a: 2 }, { a: 1 }, true],
  [{ a: 1, other: 2 }, { a: 1, other: 1 }, false],
  [{ a: null }, { a: 1 }, false],
  [{ a: 1 }, undefined, false],
])("tells whether %j waits for a controller that reports %j", (targets, reported, expected) => {
  expect(hasOtherTargets({ targets, reported_targets: reported }, ["a"])).toBe(expected)
})
