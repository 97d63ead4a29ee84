import { useCallback, useSyncExternalStore } from "react"
import type { StoreApi } from "zustand"
import {
  useCO2Form,
  useExit1Form,
  useExit2Form,
  useExit3Form,
  useExit4Form,
  useExitsForm,
  useFanForm,
  useGeneralForm,
  useLightForm,
} from "@/controller/fields"
import type { DashboardTabId } from "@/controller/panel"
import { receivedSlice, type SetpointDocument, type SetpointPatch } from "@/controller/setpoint"

type Form = Pick<
  StoreApi<{
    isDirty: boolean
    hasRemoteUpdatePending: boolean
    failedStamp: number | undefined
    noteTargets(targets: SetpointDocument["targets"]): void
    hydrateReported(values: SetpointPatch): void
  }>,
  "getState" | "subscribe"
>

const FORMS = {
  overview: [],
  co2: [useCO2Form],
  light: [useLightForm],
  fan: [useFanForm],
  exits: [useExitsForm, useExit1Form, useExit2Form, useExit3Form, useExit4Form],
  general: [useGeneralForm],
} satisfies Record<DashboardTabId, ((deviceId: string) => Form)[]>

/** Whether the tab holds an edit that isn't stored yet, at this moment. */
export const isTabDirty = (deviceId: string, tab: DashboardTabId): boolean =>
  FORMS[tab].some((formOf) => formOf(deviceId).getState().isDirty)

/** Whether the tab holds an edit that couldn't be stored and isn't sent again by itself. */
export function useHasTabFailed(deviceId: string | undefined, tab: DashboardTabId): boolean {
  const follow = useCallback(
    (look: () => void) => (deviceId ? followForms(deviceId, tab, look) : () => {}),
    [deviceId, tab],
  )
  return useSyncExternalStore(follow, () =>
    FORMS[tab].some((formOf) => {
      const { isDirty, failedStamp } = deviceId ? formOf(deviceId).getState() : {}
      return isDirty === true && failedStamp !== undefined
    }),
  )
}

/** Calls `onClean` once everything in the tab is stored or discarded. */
export function whenTabIsClean(
  deviceId: string,
  tab: DashboardTabId,
  onClean: () => void,
): () => void {
  const look = () => isTabDirty(deviceId, tab) || onClean()
  const stop = followForms(deviceId, tab, look)
  look()
  return stop
}

function followForms(deviceId: string, tab: DashboardTabId, look: () => void): () => void {
  const removers = FORMS[tab].map((formOf) => formOf(deviceId).subscribe(look))
  return () => {
    for (const remove of removers) remove()
  }
}

export const isAnyTabDirty = (deviceId: string): boolean =>
  (Object.keys(FORMS) as DashboardTabId[]).some((tab) => isTabDirty(deviceId, tab))

/**
 * The tab with a change that the controller hasn't taken. Those that aren't shown learn only here
 * what it reports and what others asked for.
 */
export function findWaitingTab(
  deviceId: string,
  document: SetpointDocument,
): DashboardTabId | undefined {
  const reported = receivedSlice(document, Object.keys(document.reported_targets ?? {}))
  return (Object.keys(FORMS) as DashboardTabId[]).find((tab) =>
    FORMS[tab].some((formOf) => {
      const form = formOf(deviceId)
      form.getState().noteTargets(document.targets)
      form.getState().hydrateReported(reported)
      return form.getState().hasRemoteUpdatePending
    }),
  )
}
