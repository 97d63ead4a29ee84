import { claimAndFollow } from "../claim/followClaim"
import { closeAttempt, readAttempt } from "../claim/storedAttempt"
import { type FlowCore, signedInUserId } from "../flowCore"
import { hasBothIds } from "../model/attempt"
import { currentBinding, releaseOwnBinding } from "../phoneBinding"
import { ProvisioningV3 } from "../plugins"
import { retryClaim } from "./retryClaim"
import { selectDevice } from "./selectDevice"

interface HomeNetwork {
  networkId: string
  password: string
}

const UNREAD = Symbol("unread")

/** Gives the controller the home network; then the phone goes back to its own and claims it. */
export async function handOverWifi(flow: FlowCore, network: HomeNetwork): Promise<void> {
  const { sessionId, state } = flow
  if (state.handingOver?.()) return
  const isCurrent = flow.begin()
  state.handingOver = isCurrent
  const binding = currentBinding()
  const endOpenStages = flow.openStages()
  const accountId = signedInUserId()
  let attemptBefore: string | null | typeof UNREAD = UNREAD
  let handedOver = false

  try {
    if (!accountId) throw new Error("CLAIM_ACCOUNT_REQUIRED")
    flow.patch({ phase: "router" })
    attemptBefore = await storedAttemptId()
    if (!isCurrent()) return
    const configurationSaved = await submit({ ...network, sessionId, accountId })
    if (!isCurrent()) return
    handedOver = true
    const { confirmed } = flow.view.getState().snapshot
    flow.patch({
      phase: "router",
      confirmed: { ...confirmed, configurationSaved, routerConnected: false },
    })

    const released = await flow.releasePhone()
    if (!isCurrent()) return
    if (!released) throw new Error("WIFI_RELEASE_REQUIRED")
    if (signedInUserId() !== accountId) throw new Error("CLAIM_ACCOUNT_CHANGED")
    await claimAndFollow(flow, accountId, isCurrent, () => retryClaim(flow))
  } catch (error) {
    if (!isCurrent()) return
    const attempt = await readAttempt(flow, isCurrent)
    if (!isCurrent()) return
    if (handedOver) return flow.fail(error, attempt ? () => retryClaim(flow) : undefined)

    const madeHere =
      attempt?.claimStatus === "PENDING" &&
      attemptBefore !== UNREAD &&
      attempt.attemptId !== attemptBefore
    if (madeHere && hasBothIds(attempt)) {
      const closed = await closeAttempt(attempt)
      if (!isCurrent()) return
      if (closed) state.attempt = null
    }
    flow.patch({ phase: "device" })
    flow.fail(error, () => selectDevice(flow))
  } finally {
    if (state.handingOver === isCurrent) state.handingOver = null
    if (await releaseOwnBinding(binding)) endOpenStages()
  }
}

async function storedAttemptId() {
  const stored = await ProvisioningV3.recoverPending({}).catch(() => UNREAD)
  if (typeof stored === "symbol") return UNREAD
  return (stored.pending && stored.attemptId) || null
}

/** The controller may close its network before it has answered: that counts as handed over. */
async function submit(options: Parameters<typeof ProvisioningV3.submitWifi>[0]): Promise<boolean> {
  try {
    return (await ProvisioningV3.submitWifi(options)).configurationSaved
  } catch (error) {
    const code = error instanceof Error ? error.message : ""
    if (["V3_LOCAL_REQUEST_FAILED", "V3_LOCAL_TIMEOUT"].includes(code)) return false
    throw error
  }
}
