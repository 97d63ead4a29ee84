/*
 * Ties one provisioning flow to the session and to the scene's intents. Starting it looks for a
 * stored attempt at once; each intent then goes to its action over the same flow core. A change of
 * account or a call of leave makes running actions outdated and lets go of the controller.
 */
import { useAuthStore } from "@/core/session"
import type { TargetLinkIntent } from "@/provisioning/targetLink"
import { cancel, goBack, retryPassword } from "./actions/giveUp"
import { handOverWifi } from "./actions/handOverWifi"
import { identify } from "./actions/identify"
import { recover } from "./actions/recover"
import { selectDevice } from "./actions/selectDevice"
import { finishNotifications, nameDevice, placeDevice } from "./finishing/finalSteps"
import { createFlowCore, type FlowCore, NO_CLAIM } from "./flowCore"

/** Adds one controller by its label or printed code. Lives until `leave`. */
export function startProvisioningFlow(openDevices: () => void) {
  const flow = createFlowCore()
  const stopFollowing = useAuthStore.subscribe((session, previous) => {
    // Only the id counts: renewing a token changes the session too, but must not break off the
    // claim that needed it.
    if (session.user?.id !== previous.user?.id) accountChanged(flow)
  })
  void recover(flow)

  function dispatch(intent: TargetLinkIntent): unknown {
    switch (intent.type) {
      case "requestQr":
      case "requestCodeEntry":
        return identify(flow, intent.type)
      case "selectDevice":
        return selectDevice(flow)
      case "retry":
        return flow.retry()
      case "cancel":
        return cancel(flow)
      case "submitWifi":
        return handOverWifi(flow, intent)
      case "submitName":
        return nameDevice(flow, intent.name)
      case "submitArea":
        return placeDevice(flow, intent.areaId)
      case "submitNotifications":
        return finishNotifications(flow, intent.labelId)
      case "openDevices":
        // Does nothing until the last step has confirmed the device as added.
        return flow.view.getState().snapshot.confirmed.added && openDevices()
      default:
        return flow.fail(new Error("V3_OPERATION_NOT_IMPLEMENTED"))
    }
  }

  return {
    view: flow.view,
    dispatch: (intent: TargetLinkIntent) => void dispatch(intent),
    goBack: () => void goBack(flow),
    retryPassword: () => void retryPassword(flow),
    leave() {
      stopFollowing()
      // Outdates running actions first, so that none of them reports the cancelled session as a
      // failure.
      flow.begin()
      void flow.abandonController()
    },
  }
}

export type ProvisioningFlow = ReturnType<typeof startProvisioningFlow>

function accountChanged(flow: FlowCore) {
  flow.begin()
  // Forgets the device and the finished steps of the old account; the stored attempt isn't closed
  // here.
  Object.assign(flow.state, NO_CLAIM)
  void flow.abandonController()
  // Passing no retry also drops the earlier retry action, which belonged to the old account.
  flow.interrupt({
    kind: "cancel",
    phase: "server",
    message: "La cuenta cambió; el intento quedó sin continuar.",
  })
}
