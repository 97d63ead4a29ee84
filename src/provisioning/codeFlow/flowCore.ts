import { createStore } from "zustand/vanilla"
import { beginV3LocalStage, isHttpError } from "@/core/http"
import { useAuthStore } from "@/core/session"
import {
  ENTRY_IMAGE_URL,
  type SceneFormError,
  type SceneInterruption,
  type TargetLinkSnapshot,
} from "@/provisioning/targetLink"
import type { ProvisioningV3PendingAttempt } from "./model/attempt"
import type { ClaimedDevice } from "./model/claimStatus"
import { type Change, initialSnapshot, patched } from "./model/flowSnapshot"
import { v3ErrorMessage } from "./model/messages"
import { releaseBinding } from "./phoneBinding"
import { ProvisioningV3, type ScannedUnit } from "./plugins"

interface FlowView {
  snapshot: TargetLinkSnapshot
  /** When the visible countdown ends, by `performance.now()`. */
  waitUntil: number | null
}

interface FlowState {
  /** The flow's copy of the attempt that the phone keeps. */
  attempt: ProvisioningV3PendingAttempt | null
  unit: ScannedUnit | null
  ownedByOther: boolean
  claimed: ClaimedDevice | null
  deviceOnline: boolean
  /** Two hand-overs at once would leave two attempts. */
  handingOver: IsCurrent | null
  finished: { name: boolean; area: boolean }
}

export const NO_CLAIM = {
  claimed: null,
  deviceOnline: false,
  finished: { name: false, area: false },
}

type Action = () => unknown

export const signedInUserId = () => useAuthStore.getState().user?.id ?? null

/** A failed request only has a technical text: this names what it was for. */
const named = (error: unknown, code: string) => (isHttpError(error) ? new Error(code) : error)

const NOT_SAVED: Partial<Record<SceneFormError["form"], string>> = {
  name: "DEVICE_NAME_NOT_CONFIRMED",
  area: "AREA_ASSIGNMENT_NOT_CONFIRMED",
}

const newProvisioningSessionId = () => globalThis.crypto?.randomUUID?.() ?? `v3-${Date.now()}`

/** What the actions of one flow share. A newer action makes every older one stop at its next check. */
export function createFlowCore() {
  const sessionId = newProvisioningSessionId()
  const view = createStore<FlowView>(() => ({
    snapshot: initialSnapshot(sessionId, ENTRY_IMAGE_URL),
    waitUntil: null,
  }))
  const state: FlowState = {
    attempt: null,
    unit: null,
    ownedByOther: false,
    handingOver: null,
    ...NO_CLAIM,
  }
  const stages = new Set<() => void>()
  let generation = 0
  let retryAction: Action | null = null

  const flow = {
    sessionId,
    view,
    state,

    /** Tells, for as long as somebody asks, whether the running action is still the latest. */
    currentAction() {
      const own = generation
      return () => own === generation
    },
    begin() {
      generation += 1
      view.setState({ waitUntil: null })
      return flow.currentAction()
    },
    bindingId: () => `${sessionId}-${generation}`,

    patch(change: Change) {
      view.setState(({ snapshot }) => ({ snapshot: patched(snapshot, change) }))
    },
    /** `retry` is what the scene's retry button does; without it there is none. */
    interrupt(interruption: Omit<SceneInterruption, "canRetry">, retry?: Action) {
      retryAction = retry ?? null
      flow.patch({ interruption: { ...interruption, canRetry: Boolean(retry) } })
    },
    fail(error: unknown, retry?: Action) {
      const message = v3ErrorMessage(named(error, "CLAIM_NETWORK"))
      flow.interrupt({ kind: "failure", phase: "local", message }, retry)
    },
    formError(form: SceneFormError["form"], error: unknown) {
      const message = v3ErrorMessage(named(error, NOT_SAVED[form] ?? "CLAIM_NETWORK"))
      flow.patch({ formError: { form, message } })
    },
    retry: () => retryAction?.(),

    /** No request leaves the app until the stage ends: the service is out of reach. */
    beginStage() {
      const release = beginV3LocalStage()
      const end = () => {
        release()
        stages.delete(end)
      }
      stages.add(end)
      return end
    },
    /** Ends the stages that are open now, not those that begin meanwhile. */
    openStages() {
      const open = [...stages]
      return () => {
        for (const end of open) end()
      }
    },
    /** Back to the phone's usual network; false while it stays on the controller's. */
    async releasePhone() {
      const endStages = flow.openStages()
      const released = await releaseBinding()
      if (released) endStages()
      return released
    },
    /** Ends the talk with the controller too. */
    async leaveController() {
      const [released] = await Promise.all([flow.releasePhone(), flow.cancelSession()])
      return released
    },
    /** Nobody is left to try again: the app must not stay cut off. */
    async abandonController() {
      const endStages = flow.openStages()
      await flow.leaveController()
      endStages()
    },
    cancelSession: () => ProvisioningV3.cancel({ sessionId }).catch(() => undefined),
  }
  return flow
}

export type FlowCore = ReturnType<typeof createFlowCore>
export type IsCurrent = () => boolean
