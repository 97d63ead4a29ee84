/*
 * Builds one view per device from its snapshot, live telemetry, outputs and room, and decides from
 * the times of the values whether the device is present. Everything is pure and takes the time as
 * now, so the caller must build again for a silent device to become undetected. keepUnchangedViews
 * then compares the result with the previous one.
 */
import { type DeviceRecord, deviceKey } from "@/core/deviceApi"
import type { TelemetryMap } from "@/devices/telemetry"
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
/**
 * Sensor values may be older than the sign of life, 4 minutes against 1, so a device can be
 * detected while its sensors are stale, and the other way round.
 */
const SENSORS_FRESH_MS = 240_000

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
  // A time slightly ahead of now is accepted as clock drift; beyond the limit it says nothing
  // about the age and counts as no reading.
  if (at === null || at > now + AHEAD_LIMIT_MS) return { detected: false, agoMs: null }
  // An accepted time ahead of now gives 0 and not a negative age. A reading 61,000 ms old gives
  // that age, but is outside the default 60,000 ms.
  const agoMs = Math.max(0, now - at)
  return { detected: agoMs <= windowMs, agoMs }
}

export function buildDeviceViews(
  devices: readonly DeviceRecord[],
  { snapshots, telemetry, receivedAt, outputs, rooms, now }: DeviceViewContext,
): DeviceView[] {
  return devices.map((device) => {
    const uuid = deviceKey(device)
    const measured = mergeTimedValues(
      snapshotToTimedValues(snapshots.get(uuid), now),
      liveTelemetryToTimedValues(telemetry[uuid], receivedAt[uuid], now),
    )
    // Outputs are merged last and can move merged.at, which decides detected; sensorsAt is read
    // separately for sensorsFresh.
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
  })
}

function isSame<Fields extends object>(left: Fields, right: Fields): boolean {
  const keys = Object.keys(right) as (keyof Fields)[]
  // Compares one level deep with ===; the equal key counts catch a field that has gone from right.
  return keys.length === Object.keys(left).length && keys.every((key) => left[key] === right[key])
}

/** Gives unchanged views back as the same objects, so that only the others are drawn again. */
export function keepUnchangedViews(
  previous: readonly DeviceView[],
  next: readonly DeviceView[],
): DeviceView[] {
  const known = new Map(previous.map((view) => [view.uuid, view]))
  return next.map((view) => {
    const before = known.get(view.uuid)
    if (!before) return view
    // values is a newly merged object, so it is compared by content first. Putting the old object
    // back lets the comparison of the whole view succeed.
    const values = isSame(before.values, view.values) ? before.values : view.values
    return isSame(before, { ...view, values }) ? before : view
  })
}
