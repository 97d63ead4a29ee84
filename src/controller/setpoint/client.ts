import { recordActivity } from "@/core/activity"
import { devicePath, putDeviceSetpoint } from "@/core/deviceApi"
import { client } from "@/core/http"
import type { SetpointDocument, SetpointPatch, SetpointReply } from "./model/document"

export async function fetchSetpoint(deviceId: string): Promise<SetpointDocument> {
  const reply = await client.get<SetpointDocument>(`${devicePath(deviceId)}/setpoint`)
  return reply.data
}

export async function putSetpoint(deviceId: string, patch: SetpointPatch): Promise<SetpointReply> {
  return (await putDeviceSetpoint(deviceId, patch)) as SetpointReply
}

export type SetpointUpdater = (
  deviceId: string,
  values: Readonly<Record<string, unknown>>,
) => Promise<SetpointReply>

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
