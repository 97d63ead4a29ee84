/*
 * Creates a claim for the signed-in account and carries each polled status into the flow's state
 * and snapshot. claimAndFollow returns once the claim exists and leaves the polling running;
 * followClaim reports its own outcome or failure to the scene. When a status is terminal, the
 * attempt kept by the phone is closed as well.
 */
import { listAreaChoices } from "../finishing/areas"
import type { FlowCore, IsCurrent } from "../flowCore"
import { hasBothIds, isTerminalClaimStatus } from "../model/attempt"
import {
  applyClaimStatus,
  type ClaimStatus,
  claimTimeoutOutcome,
  isOwnedAndOnline,
  ownedDeviceOf,
} from "../model/claimStatus"
import { ProvisioningV3 } from "../plugins"
import { runAccountBound } from "./accountBound"
import { CLAIM_BUDGET_MS, pollClaimStatus } from "./pollClaimStatus"
import { closeAttempt, readAttempt } from "./storedAttempt"

export async function createClaim(accountId: string): Promise<string> {
  const claim = await runAccountBound(accountId, (token) =>
    ProvisioningV3.createClaim({ accountId, token }),
  )
  return claim.expiresAt
}

/** Claims the controller that has just been given its network. */
export async function claimAndFollow(
  flow: FlowCore,
  accountId: string,
  isCurrent: IsCurrent,
  retry: () => unknown,
): Promise<void> {
  const claimExpiresAt = await createClaim(accountId)
  if (!isCurrent()) return
  const stored = await readAttempt(flow, isCurrent)
  if (!isCurrent()) return
  if (!stored) throw new Error("V3_ATTEMPT_PERSIST_FAILED")
  flow.state.attempt = { ...stored, claimStatus: "CREATED", claimExpiresAt }
  // Not awaited, so the caller's action can end while the polling, which may take two minutes,
  // goes on under the same isCurrent.
  void followClaim(flow, accountId, isCurrent, retry)
}

export async function followClaim(
  flow: FlowCore,
  accountId: string,
  isCurrent: IsCurrent,
  retry: () => unknown,
): Promise<void> {
  flow.view.setState({ waitUntil: performance.now() + CLAIM_BUDGET_MS })
  try {
    const { last, timedOut } = await pollClaimStatus(
      () =>
        runAccountBound(accountId, (token) => ProvisioningV3.getClaimStatus({ accountId, token })),
      (status) => handleStatus(flow, status, isCurrent),
      { isActive: isCurrent, cancel: flow.cancelSession },
    )
    if (!isCurrent()) return
    flow.view.setState({ waitUntil: null })
    // A timeout may offer a retry, depending on the last status. EXPIRED and CANCELLED are final
    // answers, so they fail without one.
    const outcome = timedOut ? claimTimeoutOutcome(last) : null
    if (outcome) flow.interrupt(outcome, retry)
    else if (last?.status === "EXPIRED") flow.fail(new Error("CLAIM_EXPIRED"))
    else if (last?.status === "CANCELLED") flow.fail(new Error("CLAIM_WITHDRAWN"))
  } catch (error) {
    if (!isCurrent()) return
    flow.view.setState({ waitUntil: null })
    flow.fail(error, retry)
  }
}

async function handleStatus(flow: FlowCore, status: ClaimStatus, isCurrent: IsCurrent) {
  const { state } = flow
  const device = ownedDeviceOf(status)
  // A failed room list becomes an empty one, so that it can't stop a claim that has succeeded.
  // Without a device, areas stays undefined.
  const areas = device ? await listAreaChoices().catch(() => []) : undefined
  if (!isCurrent()) return
  state.deviceOnline = isOwnedAndOnline(status)
  state.claimed = device
  if (device) state.unit = { ...state.unit, id: device.unitId }
  flow.patch(applyClaimStatus(flow.view.getState().snapshot, status, areas))

  const attempt = state.attempt
  if (!attempt) return
  state.attempt = { ...attempt, claimStatus: status.status, claimExpiresAt: status.expiresAt }
  if (!isTerminalClaimStatus(status.status)) return
  // Closes just the attempt that this status speaks of; a status for a1 leaves an attempt a2
  // stored.
  if (!hasBothIds(attempt) || attempt.attemptId !== status.attemptId) return
  const closed = await closeAttempt(attempt)
  if (!closed) throw new Error("V3_ATTEMPT_CLOSE_FAILED")
  if (isCurrent()) state.attempt = null
}
