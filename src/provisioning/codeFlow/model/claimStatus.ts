import type { SceneOption, TargetLinkSnapshot } from "@/provisioning/targetLink"
import type { ClaimState } from "./attempt"
import { type Change, SERVER_NOT_REACHED, WAITING_FOR_ONLINE } from "./flowSnapshot"

export interface ClaimedDevice {
  deviceId: string
  unitId: string
  /** May be empty. */
  name: string
}

export interface ClaimStatus {
  status: Exclude<ClaimState, "PENDING">
  attemptId: string
  expiresAt: string
  device?: ClaimedDevice | null
  online?: { status: string }
}

export function ownedDeviceOf({ status, device }: ClaimStatus): ClaimedDevice | null {
  return status === "OWNED" && device ? device : null
}

export function isOwnedAndOnline({ status, online }: ClaimStatus): boolean {
  return status === "OWNED" && online?.status === "ONLINE"
}

export function applyClaimStatus(
  snapshot: TargetLinkSnapshot,
  status: ClaimStatus,
  areas: readonly SceneOption[] = snapshot.data.areas,
): Change {
  const associated = ownedDeviceOf(status) !== null
  const online = associated && isOwnedAndOnline(status)
  const { device } = status
  return {
    device: device
      ? { id: device.deviceId, label: device.name || device.unitId, visual: "velkor" }
      : snapshot.device,
    phase: online ? "name" : "server",
    confirmed: {
      ...snapshot.confirmed,
      associated,
      online,
      serverConfirmed: associated,
      added: false,
    },
    data: {
      ...snapshot.data,
      areas,
      labels: [],
      allowSkipArea: online,
      allowSkipNotifications: online,
    },
  }
}

/** What to say when the time is up, after the last status heard. */
export function claimTimeoutOutcome(last: ClaimStatus | null) {
  if (!last || last.status === "CREATED") return SERVER_NOT_REACHED
  return last.status === "OWNED" && !isOwnedAndOnline(last) ? WAITING_FOR_ONLINE : null
}
