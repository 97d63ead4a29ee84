import { runAccountBound } from "../claim/accountBound"
import { followClaim } from "../claim/followClaim"
import { closeAttempt, readAttempt } from "../claim/storedAttempt"
import type { FlowCore } from "../flowCore"
import { hasBothIds, isDiscardableAttempt } from "../model/attempt"
import { ProvisioningV3 } from "../plugins"
import { retryClaim } from "./retryClaim"
import { selectDevice } from "./selectDevice"

/** Stops whatever runs. A claim that the service still waits for is found again at the next start. */
export async function cancel(flow: FlowCore): Promise<void> {
  const isCurrent = flow.begin()
  const again = () => cancel(flow)
  const released = await flow.leaveController()
  if (!isCurrent()) return
  if (!released) return flow.fail(new Error("WIFI_RELEASE_REQUIRED"), again)

  const attempt = await readAttempt(flow, isCurrent)
  if (!isCurrent()) return
  const discard = isDiscardableAttempt(attempt) && hasBothIds(attempt)
  if (discard) {
    const closed = await closeAttempt(attempt)
    if (!isCurrent()) return
    if (!closed) return flow.fail(new Error("V3_ATTEMPT_CLOSE_FAILED"), again)
    flow.state.attempt = null
  }
  const isOwned = attempt?.claimStatus === "OWNED" || flow.state.claimed
  const message = isOwned
    ? "El equipo ya está en tu cuenta."
    : discard
      ? "El intento V3 pendiente se descartó."
      : "El intento V3 se canceló."
  flow.interrupt({ kind: "cancel", phase: "local", message })
}

/** From the Wi-Fi form to the choice of the controller. */
export async function goBack(flow: FlowCore): Promise<void> {
  const isCurrent = flow.begin()
  const released = await flow.releasePhone()
  if (!isCurrent()) return
  if (!released) return flow.fail(new Error("WIFI_RELEASE_REQUIRED"), () => goBack(flow))
  const { confirmed, data } = flow.view.getState().snapshot
  flow.patch({
    phase: "device",
    confirmed: { ...confirmed, paired: false },
    data: { ...data, networks: [] },
  })
}

/** The controller never arrived at the service: most often the password was wrong. */
export async function retryPassword(flow: FlowCore): Promise<void> {
  const isCurrent = flow.begin()
  const { state } = flow
  const again = () => retryClaim(flow)
  const attempt = await readAttempt(flow, isCurrent)
  if (!isCurrent()) return
  if (hasBothIds(attempt)) {
    const { accountId, attemptId } = attempt
    try {
      const { status } = await runAccountBound(accountId, (token) =>
        ProvisioningV3.cancelClaim({ accountId, attemptId, token }),
      )
      if (!isCurrent()) return
      if (status === "OWNED") {
        state.attempt = { ...attempt, claimStatus: "OWNED" }
        flow.patch({ phase: "server" })
        return followClaim(flow, accountId, isCurrent, again)
      }
      const closed = await closeAttempt(attempt)
      if (!isCurrent()) return
      if (!closed) throw new Error("V3_ATTEMPT_CLOSE_FAILED")
      state.attempt = null
    } catch (error) {
      if (isCurrent()) flow.fail(error, again)
      return
    }
  }
  Object.assign(state, { claimed: null, deviceOnline: false })
  await selectDevice(flow)
}
