import { createClaim, followClaim } from "../claim/followClaim"
import { closeAttempt, readAttempt } from "../claim/storedAttempt"
import { type FlowCore, type IsCurrent, signedInUserId } from "../flowCore"
import {
  hasBothIds,
  isTerminalClaimStatus,
  type ProvisioningV3PendingAttempt,
} from "../model/attempt"

/** Goes on with the attempt that the phone keeps. */
export async function retryClaim(flow: FlowCore): Promise<void> {
  const isCurrent = flow.begin()
  const { state } = flow
  const attempt = await readAttempt(flow, isCurrent)
  if (!isCurrent()) return
  const accountId = attempt?.accountId
  if (!attempt?.id || !accountId) return flow.fail(new Error("V3_ATTEMPT_REQUIRED"))
  const otherDeployment = state.unit?.env && state.unit.env !== attempt.env
  if (accountId !== signedInUserId() || otherDeployment) {
    return flow.fail(new Error("CLAIM_ACCOUNT_MISMATCH"))
  }
  if (isTerminalClaimStatus(attempt.claimStatus)) return endAttempt(flow, attempt, isCurrent)

  const again = () => retryClaim(flow)
  const released = await flow.leaveController()
  if (!isCurrent()) return
  if (!released) return flow.fail(new Error("WIFI_RELEASE_REQUIRED"), again)
  if (attempt.claimStatus !== "PENDING") {
    flow.patch({})
    return followClaim(flow, accountId, isCurrent, again)
  }
  try {
    flow.patch({ phase: "server" })
    const claimExpiresAt = await createClaim(accountId)
    if (!isCurrent()) return
    state.attempt = { ...attempt, claimStatus: "CREATED", claimExpiresAt }
    await followClaim(flow, accountId, isCurrent, again)
  } catch (error) {
    if (isCurrent()) flow.fail(error, again)
  }
}

async function endAttempt(
  flow: FlowCore,
  attempt: ProvisioningV3PendingAttempt,
  isCurrent: IsCurrent,
) {
  const closed = hasBothIds(attempt) && (await closeAttempt(attempt))
  if (!isCurrent()) return
  if (hasBothIds(attempt) && !closed) return flow.fail(new Error("V3_ATTEMPT_CLOSE_FAILED"))
  if (closed) flow.state.attempt = null
  flow.fail(new Error(attempt.claimStatus === "CANCELLED" ? "CLAIM_WITHDRAWN" : "CLAIM_EXPIRED"))
}
