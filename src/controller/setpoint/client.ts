import { recordActivity } from "@/core/activity"
import { devicePath, putDeviceSetpoint } from "@/core/deviceApi"
import { client, contentOf } from "@/core/http"
import { type SetpointDocument, type SetpointPatch, toSetpointDocument } from "./model/document"

export async function fetchSetpoint(
  deviceId: string,
  timeoutMs?: number,
): Promise<SetpointDocument> {
  const path = `${devicePath(deviceId)}/setpoint`
  return toSetpointDocument(contentOf(await client.get(path, { timeout: timeoutMs })))
}

export const putSetpoint = (deviceId: string, patch: SetpointPatch): Promise<unknown> =>
  putDeviceSetpoint(deviceId, patch)

export type SetpointUpdater = (
  deviceId: string,
  values: Readonly<Record<string, unknown>>,
) => Promise<unknown>

export function makeSetpointUpdater(
  allowedKeys: readonly string[],
  label: string,
  screenId: string,
): SetpointUpdater {
  return async (deviceId, values) => {
    const patch: SetpointPatch = {}
    for (const key of allowedKeys) {
      const value = values[key]
      if (value !== undefined) patch[key] = value as SetpointPatch[string]
    }
    const controls = Object.keys(patch)
    if (controls.length === 0) {
      throw new Error(`Empty ${label} payload: no valid ${label} fields provided for update`)
    }
    await recordActivity(
      controls.map((controlId) => ({
        eventType: "control_touched",
        screenId,
        deviceId,
        controlId,
      })),
    )
    return putSetpoint(deviceId, patch)
  }
}
