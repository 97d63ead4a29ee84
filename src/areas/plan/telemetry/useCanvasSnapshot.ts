import { keepPreviousData, queryOptions, useQuery } from "@tanstack/react-query"
import { serviceNow } from "@/core/clock"
import { type DeviceRecord, devicePath } from "@/core/deviceApi"
import { client } from "@/core/http"
import { readTimestamp } from "@/live/stats"
import type { SnapshotStatus } from "../model/readiness"
import { type CanvasSnapshot, type DeviceSnapshot, readSnapshot } from "../model/snapshot"

const NO_VALUES: CanvasSnapshot = {}

const canvasSnapshotQuery = (devices: readonly DeviceRecord[]) =>
  queryOptions({
    queryKey: ["canvas-snapshot", devices.map(({ id }) => id)],
    queryFn: async (): Promise<CanvasSnapshot> =>
      Object.fromEntries(
        await Promise.all(
          devices.map(async (device) => [device.device_id, await readDevice(device)] as const),
        ),
      ),
    enabled: devices.length > 0,
    staleTime: 2 * 60_000,
    placeholderData: keepPreviousData,
  })

async function readDevice({ id }: DeviceRecord): Promise<DeviceSnapshot> {
  const key = id?.trim()
  if (!key) return { values: {}, at: 0 }
  const path = devicePath(key)
  const [telemetry, output] = await Promise.allSettled([
    client.get(`${path}/telemetry/latest`),
    client.get(`${path}/output`),
  ])
  const latest = telemetry.status === "fulfilled" ? telemetry.value.data : undefined
  const reported = output.status === "fulfilled" ? output.value.data : undefined
  const times = [latest?.timestamp, reported?.reported_at].map((time) => readTimestamp(time) ?? 0)
  return {
    values: readSnapshot(latest?.metrics, reported?.states),
    // A device whose clock runs ahead would look fresh for as long.
    at: Math.min(serviceNow(), Math.max(...times)),
  }
}

/** The values that the devices reported last, until live ones arrive. */
export function useCanvasSnapshot(devices: readonly DeviceRecord[]) {
  const { data = NO_VALUES, isError } = useQuery(canvasSnapshotQuery(devices))
  return { data, status: statusOf(devices.length === 0 || Object.keys(data).length > 0, isError) }
}

function statusOf(isReady: boolean, isError: boolean): SnapshotStatus {
  if (isReady) return "ready"
  return isError ? "error" : "loading"
}
