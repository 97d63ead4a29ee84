import type { ClaimedDevice } from "./claimStatus"

interface KnownDevice {
  id?: string | null
  device_id?: string | null
}

const unitKey = (id: string) =>
  id
    .trim()
    .toLowerCase()
    .replace(/^esp32_/, "")
    .replace(/[:-]/g, "")

/** A record without the service's id is told by the controller's own, which is written in many ways. */
export function matchesClaimedDevice(record: KnownDevice, claimed: ClaimedDevice): boolean {
  if (record.id) return record.id.toLowerCase() === claimed.deviceId.toLowerCase()
  return unitKey(record.device_id ?? "") === unitKey(claimed.unitId)
}
