/*
 * Brings the phone onto the controller's network for a new setup, or picks up an attempt that was
 * begun before. Without a stored attempt, the scan fills the Wi-Fi form and the phone stays bound.
 * With one, the controller reports its network status, the phone is released, and the claim goes
 * on through the service. A check of isCurrent follows the waits, so an action overtaken by a
 * newer one stops without touching the scene.
 */
import { claimAndFollow } from "../claim/followClaim"
import { type FlowCore, type IsCurrent, signedInUserId } from "../flowCore"
import type { ProvisioningV3PendingAttempt } from "../model/attempt"
import { OWNED_BY_OTHER } from "../model/messages"
import { bindToController, releaseOwnBinding } from "../phoneBinding"
import { ProvisioningV3, type ScannedUnit, WifiBindV3 } from "../plugins"
import { retryClaim } from "./retryClaim"

/** Takes the phone to the controller's own network, and leaves it there for the Wi-Fi form. */
export async function selectDevice(flow: FlowCore): Promise<void> {
  const isCurrent = flow.begin()
  const { state } = flow
  if (state.ownedByOther) return flow.fail(new Error(OWNED_BY_OTHER))
  // Must come after begin, because the id contains the generation that begin has just raised. It
  // names this action's binding until the release in the finally block.
  const bindingId = flow.bindingId()
  let endStage = () => {}
  let staysWithController = false

  try {
    // An earlier binding goes first, together with the stages that belonged to it. If the release
    // fails, those stages stay open and no new one begins.
    const released = await flow.releasePhone()
    if (!isCurrent()) return
    if (!released) throw new Error("WIFI_RELEASE_REQUIRED")

    endStage = flow.beginStage()
    const access = await WifiBindV3.requestWifiAccess()
    if (!isCurrent()) return
    if (!access.granted) throw new Error(access.error || "WIFI_PERMISSION_REQUIRED")
    const { unit, attempt } = state
    if (!unit) throw new Error("IDENTIFICATION_REQUIRED")
    // Checked before joining, so that an attempt of another account or controller ends here
    // without moving the phone.
    if (attempt) assertOwnAttempt(attempt, unit)

    // Joining takes a while: a controller that still asks to be tapped would be tapped again.
    flow.patch({ phase: "pairing" })
    try {
      await bindToController(`OMBRI-V3-${unit.id}`, bindingId)
    } catch (error) {
      if (isCurrent()) flow.patch({ phase: "device" })
      throw error
    }
    if (!isCurrent()) return

    if (!attempt) {
      staysWithController = await scanNetworks(flow, unit, isCurrent)
      return
    }
    const { wifi } = await resumeStatus(flow.sessionId)
    if (!isCurrent()) return
    // The claim needs the service, which is out of reach while the stage is open. So the phone is
    // released and the stage ended before resume, and that happens even if a newer action has
    // begun meanwhile.
    const back = await releaseOwnBinding(bindingId)
    if (back) endStage()
    if (!isCurrent()) return
    if (!back) throw new Error("WIFI_RELEASE_REQUIRED")
    await resume(flow, attempt, wifi === "GOT_IP", isCurrent)
  } catch (error) {
    if (isCurrent()) flow.fail(error, () => selectDevice(flow))
  } finally {
    // Early returns and failures pass here too. The binding is kept just when the scan has put up
    // the Wi-Fi form; otherwise the stage ends once the release succeeds.
    if (!staysWithController && (await releaseOwnBinding(bindingId))) endStage()
  }
}

function assertOwnAttempt(attempt: ProvisioningV3PendingAttempt, unit: ScannedUnit) {
  if (attempt.accountId !== signedInUserId()) throw new Error("CLAIM_ACCOUNT_MISMATCH")
  // A unit scanned without env is matched by id alone: VK7 without env fits an attempt for VK7 in
  // x, while VK7 in y doesn't.
  const otherDeployment = unit.env && unit.env !== attempt.env
  if (attempt.id !== unit.id || otherDeployment) throw new Error("V3_ATTEMPT_DEVICE_MISMATCH")
}

async function scanNetworks(flow: FlowCore, unit: ScannedUnit, isCurrent: IsCurrent) {
  const { id, networks } = await ProvisioningV3.connectAndScan({ sessionId: flow.sessionId })
  if (!isCurrent()) return false
  if (id !== unit.id) throw new Error("V3_INFO_MISMATCH")
  const { confirmed, data } = flow.view.getState().snapshot
  flow.patch({
    phase: "wifi",
    confirmed: { ...confirmed, identified: true, paired: true },
    data: { ...data, networks },
  })
  // True tells the caller to leave the phone bound, so it must follow the patch that shows the
  // form.
  return true
}

/** What the controller itself says about the network that it was given before. */
async function resumeStatus(sessionId: string) {
  const status = await ProvisioningV3.resumePendingStatus({ sessionId })
  if (status.state === "RECOVERY_REQUIRED") throw new Error("RECOVERY_REQUIRED")
  if (status.wifi === "AUTH_FAILED") throw new Error("AUTH_FAILED")
  if (!["CONNECTING", "GOT_IP"].includes(status.wifi)) throw new Error("V3_STATUS_INVALID")
  return status
}

async function resume(
  flow: FlowCore,
  attempt: ProvisioningV3PendingAttempt,
  routerConnected: boolean,
  isCurrent: IsCurrent,
) {
  const { confirmed } = flow.view.getState().snapshot
  flow.patch({
    phase: routerConnected ? "router" : "wifi",
    confirmed: { ...confirmed, identified: true, routerConnected },
  })
  if (!attempt.accountId) return
  // This retry serves failures while the claim is followed. If creating the claim fails, the error
  // goes up to selectDevice, whose retry joins the controller again.
  await claimAndFollow(flow, attempt.accountId, isCurrent, () => retryClaim(flow))
}
