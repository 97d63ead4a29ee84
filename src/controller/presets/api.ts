import { commandIdsOf } from "@/controller/setpoint"
import { devicePath, deviceReads } from "@/core/deviceApi"
import { client, pathSegment } from "@/core/http"
import { toPresetsReply } from "./model/presetsReply"

export type { ControllerPreset } from "./model/presetsReply"

const path = (deviceId: string, ...rest: string[]) =>
  [devicePath(deviceId), "presets", ...rest.map(pathSegment)].join("/")

export const presetsKey = (deviceId: string) => [...deviceReads, deviceId, "presets"] as const

export const listPresets = async (deviceId: string) =>
  toPresetsReply((await client.get(path(deviceId))).data)

export const createPreset = (deviceId: string, name: string) =>
  client.post(path(deviceId), { name })

export const renamePreset = (deviceId: string, presetId: string, name: string) =>
  client.patch(path(deviceId, presetId), { name })

export const savePresetFromCurrent = (deviceId: string, presetId: string) =>
  client.post(path(deviceId, presetId, "save-current"), {})

export const deletePreset = (deviceId: string, presetId: string) =>
  client.delete(path(deviceId, presetId))

export async function applyPreset(
  deviceId: string,
  presetId: string,
  expected: object,
): Promise<string[]> {
  const { data } = await client.post(path(deviceId, presetId, "apply"), {
    expected_payload: expected,
  })
  return commandIdsOf(data)
}
