import { expect, it } from "vitest"
import type { DeviceRecord } from "@/core/deviceApi"
import type { DeviceView } from "@/live/views"
import { cardState } from "./cardState"

const heard = (detected: boolean) => ({ lastAt: 1, detected }) as DeviceView
const never = { lastAt: null, detected: false } as DeviceView

it.each([
  ["the service's word without a view", "offline", false, undefined, "offline", true],
  ["the service's word before the first reading", "online", false, never, "online", false],
  ["the device's silence over the service", "online", false, heard(false), "offline", true],
  ["the device's reports over the service", "offline", false, heard(true), "online", false],
  ["a critical alert over the service's word", "offline", true, never, "critical", false],
  ["a critical alert with its silence", "online", true, heard(false), "critical", true],
] as const)("shows %s", (_, told, alert, view, status, offline) => {
  const device = { status: told, has_critical_alert: alert as boolean } as DeviceRecord
  expect(cardState(device, view)).toEqual({ status, offline })
})
