import { canonicalJsonStrict, sha256Hex } from "@/core/digest"
import type { DeviceGrid, ExpertInput, GridSeries } from "./model/definition"

/** The same readings, analysed by the same version in the same second, have the same digest. */
export function expertInputDigest(expertVersion: string, input: ExpertInput): Promise<string> {
  const { devices, previous, ...rest } = input
  const compact = {
    ...rest,
    devices: devices.map(compactDevice),
    ...(previous && { previous: previous.map(compactDevice) }),
  }
  return sha256Hex(canonicalJsonStrict({ expertVersion, input: compact }))
}

function compactDevice({ deviceId, sensors, extras }: DeviceGrid) {
  return { deviceId, sensors: compactSeries(sensors), extras: compactSeries(extras) }
}

function compactSeries(series: Record<string, GridSeries>) {
  return Object.fromEntries(
    Object.entries(series).map(([key, samples]) => [key, samples.map(({ t, v }) => [t, v])]),
  )
}
