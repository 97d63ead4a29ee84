/*
 * Runs the steps after a claim: name, area, then notifications. The first two share finish, which
 * checks device, account and attempt, runs the step under a guard and moves the phase on. Errors
 * appear at the step's own form, so the user can submit again. The last step requires both earlier
 * ones and closes the attempt.
 */
import { closeAttempt } from "../claim/storedAttempt"
import { type FlowCore, signedInUserId } from "../flowCore"
import { hasBothIds } from "../model/attempt"
import type { ClaimedDevice } from "../model/claimStatus"
import type { Change } from "../model/flowSnapshot"
import { assignClaimedDeviceToArea } from "./areas"
import { renameClaimedDevice } from "./device"
import type { OperationGuard } from "./guard"

export const nameDevice = (flow: FlowCore, name: string) =>
  finish(flow, "name", async (claimed, guard) => {
    const label = await renameClaimedDevice(claimed, name, guard)
    const { device } = flow.view.getState().snapshot
    return { device: device && { ...device, label } }
  })

export const placeDevice = (flow: FlowCore, areaId: string | null) =>
  finish(flow, "area", async (claimed, guard) => {
    await assignClaimedDeviceToArea(claimed, areaId, guard)
    return {}
  })

const NEXT = { name: "area", area: "notifications" } as const

async function finish(
  flow: FlowCore,
  step: "name" | "area",
  run: (device: ClaimedDevice, guard: OperationGuard) => Promise<Change>,
) {
  const isCurrent = flow.begin()
  const { state } = flow
  const { claimed, deviceOnline, attempt } = state
  const accountId = signedInUserId()
  if (!claimed || !deviceOnline) return flow.formError(step, new Error("DEVICE_NOT_ONLINE"))
  if (!accountId || !attempt?.attemptId || attempt.accountId !== accountId) {
    return flow.formError(step, new Error("V3_ATTEMPT_REQUIRED"))
  }
  // Compares ids rather than objects, because handleStatus replaces state.attempt with a new copy
  // at each status. A different account or attempt makes the step stale even if no newer action
  // has begun.
  const holds = () =>
    isCurrent() &&
    signedInUserId() === accountId &&
    state.attempt?.accountId === accountId &&
    state.attempt.attemptId === attempt.attemptId
  const guard = () => {
    if (!holds()) throw new Error("V3_OPERATION_STALE")
  }
  try {
    const change = await run(claimed, guard)
    if (!holds()) return
    // Builds a new object because state.finished may be the one inside NO_CLAIM, which flows
    // share; changing it in place would mark the step done for later flows.
    state.finished = { ...state.finished, [step]: true }
    flow.patch({ ...change, phase: NEXT[step] })
  } catch (error) {
    // A stale guard error is shown if this action is still the latest, for example when the
    // attempt was replaced under it.
    if (isCurrent()) flow.formError(step, error)
  }
}

/** The last step: there is nothing to choose yet, and leaving it ends the attempt. */
export async function finishNotifications(flow: FlowCore, labelId: string | null) {
  const isCurrent = flow.begin()
  const { state } = flow
  try {
    if (!state.claimed || !state.deviceOnline) throw new Error("DEVICE_NOT_ONLINE")
    if (labelId) throw new Error("V3_NOTIFICATIONS_CONTRACT_MISSING")
    if (!state.finished.name || !state.finished.area) throw new Error("V3_FINAL_STEPS_INCOMPLETE")
    if (!hasBothIds(state.attempt)) throw new Error("V3_ATTEMPT_REQUIRED")
    // Closing comes before the added phase, so a failed close leaves the attempt in place and the
    // step can be submitted again.
    if (!(await closeAttempt(state.attempt))) throw new Error("V3_ATTEMPT_CLOSE_FAILED")
    if (!isCurrent()) return
    state.attempt = null
    const { confirmed } = flow.view.getState().snapshot
    // Cancelling what is done would only make it look undone.
    flow.patch({ phase: "added", confirmed: { ...confirmed, added: true }, canCancel: false })
  } catch (error) {
    if (isCurrent()) flow.formError("notifications", error)
  }
}
