/*
 * Finds the service's record of a claimed device and renames it. The rename looks the record up
 * twice: before the update for its id, and afterwards to confirm the stored name.
 */
import { type DeviceRecord, listDevices, updateDevice } from "@/core/deviceApi"
import type { ClaimedDevice } from "../model/claimStatus"
import { matchesClaimedDevice } from "../model/matchesClaimedDevice"
import type { OperationGuard } from "./guard"

export async function findClaimedDevice(device: ClaimedDevice): Promise<DeviceRecord> {
  const record = (await listDevices()).find((one) => matchesClaimedDevice(one, device))
  if (!record) throw new Error("CLAIM_DEVICE_NOT_FOUND")
  return record
}

export async function renameClaimedDevice(
  device: ClaimedDevice,
  typed: string,
  guard: OperationGuard,
): Promise<string> {
  const name = typed.trim()
  // Counted after trimming: "  Barn  " passes as 4 characters, three spaces fail as 0, before any
  // request goes out.
  if (name.length < 1 || name.length > 32) throw new Error("DEVICE_NAME_INVALID")
  guard()
  const record = await findClaimedDevice(device)
  guard()
  await updateDevice(record.id || device.deviceId, { name })
  guard()
  const confirmed = await findClaimedDevice(device)
  guard()
  if (confirmed.name !== name) throw new Error("DEVICE_NAME_NOT_CONFIRMED")
  return name
}
