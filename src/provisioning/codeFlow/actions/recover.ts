import { followClaim } from "../claim/followClaim"
import { closeAttempt, readAttempt } from "../claim/storedAttempt"
import { type FlowCore, signedInUserId } from "../flowCore"
import {
  hasBothIds,
  isDiscardableAttempt,
  isStaleAttempt,
  isTerminalClaimStatus,
  type ProvisioningV3PendingAttempt,
} from "../model/attempt"
import { confirmedOnly } from "../model/flowSnapshot"
import { retryClaim } from "./retryClaim"

/** Takes up what an earlier visit began and the phone has kept. */
export async function recover(flow: FlowCore): Promise<void> {
  const isCurrent = flow.currentAction()
  const { state } = flow
  const attempt = await readAttempt(flow, isCurrent)
  if (!isCurrent() || !attempt?.id) return
  const close = async () => {
    const closed = hasBothIds(attempt) && (await closeAttempt(attempt))
    if (closed && isCurrent()) state.attempt = null
    return closed
  }
  if (isStaleAttempt(attempt, Date.now())) {
    await close()
    return
  }

  const { id, env, accountId } = attempt
  const isOwn = Boolean(accountId) && accountId === signedInUserId()
  state.unit = { id, env }
  flow.patch({
    device: { id, label: id, visual: "velkor" },
    phase: "device",
    confirmed: confirmedOnly("identified"),
  })
  const again = () => retryClaim(flow)
  const isOver = isTerminalClaimStatus(attempt.claimStatus)
  flow.interrupt(
    { kind: "failure", phase: isOwn ? "server" : "local", message: messageFor(attempt, isOwn) },
    isOwn && !isOver ? again : undefined,
  )
  if (!isOwn) return
  if (isOver) {
    const closed = hasBothIds(attempt) ? await close() : true
    if (isCurrent() && !closed) flow.fail(new Error("V3_ATTEMPT_CLOSE_FAILED"))
  } else if (accountId && attempt.claimStatus !== "PENDING") {
    await followClaim(flow, accountId, isCurrent, again)
  }
}

function messageFor(attempt: ProvisioningV3PendingAttempt, isOwn: boolean): string {
  if (!isOwn) return "El intento V3 pendiente pertenece a otra cuenta."
  if (attempt.claimStatus === "CANCELLED") return "El intento V3 se anuló y no puede reanudarse."
  if (attempt.claimStatus === "EXPIRED") return "El intento V3 expiró y no puede reanudarse."
  const pending = "Hay un intento V3 pendiente. Puedes reanudarlo"
  return isDiscardableAttempt(attempt) ? `${pending} o descartarlo con Cancelar.` : `${pending}.`
}
