import type { DeviceRecord } from "@/core/deviceApi"
import { type DeviceStatus, getDeviceStatus } from "@/live/records"
import type { DeviceView } from "@/live/views"

export interface CardState {
  status: DeviceStatus
  /** Pressing the card explains how to bring the device back instead of opening its dashboard. */
  offline: boolean
}

/** Once a device was heard, its own silence counts and not the service's word. */
export function cardState(device: DeviceRecord, view: DeviceView | undefined): CardState {
  const told = getDeviceStatus(device)
  if (!view || view.lastAt === null) return { status: told, offline: told === "offline" }
  if (told === "critical") return { status: told, offline: !view.detected }
  return { status: view.detected ? "online" : "offline", offline: !view.detected }
}
