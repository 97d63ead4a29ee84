import { type DeviceRecord, deviceKey } from "@/core/deviceApi"
import type { TelemetryMap } from "@/live/telemetry"
import {
  AHEAD_LIMIT_MS,
  type DeviceSnapshotItem,
  liveTelemetryToTimedValues,
  mergeTimedValues,
  NO_VALUES,
  snapshotToTimedValues,
  type TimedValues,
} from "./timedValues"

const DETECTED_MS = 60_000
export const SENSORS_FRESH_MS = 240_000

export interface DeviceView {
  device: DeviceRecord
  uuid: string
  values: TelemetryMap
  lastAt: number | null
  detected: boolean
  sensorsFresh: boolean
  agoMs: number | null
  roomId: string | null
  roomName: string | null
}

export interface DeviceViewContext {
  snapshots: ReadonlyMap<string, DeviceSnapshotItem>
  telemetry: Readonly<Record<string, TelemetryMap>>
  /** When each value last arrived, by device key and telemetry key. */
  receivedAt: Readonly<Record<string, Readonly<Record<string, number>>>>
  outputs: Readonly<Record<string, TimedValues>>
  rooms: ReadonlyMap<string, { id: string; name: string }>
  now: number
}

export function readPresence(
  at: number | null,
  now: number,
  windowMs: number = DETECTED_MS,
): { detected: boolean; agoMs: number | null } {
  if (at === null || at > now + AHEAD_LIMIT_MS) return { detected: false, agoMs: null }
  const agoMs = Math.max(0, now - at)
  return { detected: agoMs <= windowMs, agoMs }
}

function buildDeviceView(device: DeviceRecord, context: DeviceViewContext): DeviceView {
  const { snapshots, telemetry, receivedAt, outputs, rooms, now } = context
  const uuid = deviceKey(device)
  const measured = mergeTimedValues(
    snapshotToTimedValues(snapshots.get(uuid), now),
    liveTelemetryToTimedValues(telemetry[uuid], receivedAt[uuid], now),
  )
  const merged = mergeTimedValues(measured, outputs[uuid] ?? NO_VALUES)
  const room = rooms.get(uuid)
  return {
    device,
    uuid,
    values: merged.values,
    lastAt: merged.at,
    ...readPresence(merged.at, now),
    sensorsFresh: readPresence(merged.sensorsAt, now, SENSORS_FRESH_MS).detected,
    roomId: room?.id ?? null,
    roomName: room?.name ?? null,
  }
}

export function buildDeviceViews(
  devices: readonly DeviceRecord[],
  context: DeviceViewContext,
): DeviceView[] {
  return devices.map((device) => buildDeviceView(device, context))
}

/** Builds the views as `buildDeviceViews`, and gives those back as they were that nothing changed. */
export function createViewBuilder(): typeof buildDeviceViews {
  let known = new Map<string, { sources: unknown[]; view: DeviceView }>()
  return (devices, context) => {
    const { snapshots, telemetry, receivedAt, outputs, rooms, now } = context
    const built: typeof known = new Map()
    const views = devices.map((device) => {
      const key = deviceKey(device)
      const sources = [
        device,
        snapshots.get(key),
        telemetry[key],
        receivedAt[key],
        outputs[key],
        rooms.get(key),
        now,
      ]
      const before = known.get(key)
      const isSame = before?.sources.every((source, index) => source === sources[index])
      const entry = before && isSame ? before : { sources, view: buildDeviceView(device, context) }
      built.set(key, entry)
      return entry.view
    })
    known = built
    return views
  }
}
