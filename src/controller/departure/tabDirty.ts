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
import type { SetpointDocument } from "@/controller/setpoint"

type Form = Pick<
  StoreApi<{
    isDirty: boolean
    hasRemoteUpdatePending: boolean
    failedStamp: number | undefined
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

/** Whether a change made here is on its way. A tab that isn't shown hasn't seen it arrive. */
export const isAnyTabWaiting = (
  deviceId: string,
  reported: NonNullable<SetpointDocument["reported_targets"]>,
): boolean =>
  Object.values<((deviceId: string) => Form)[]>(FORMS)
    .flat()
    .map((formOf): Record<string, unknown> => ({ ...formOf(deviceId).getState() }))
    .filter(({ hasRemoteUpdatePending }) => hasRemoteUpdatePending)
    .some((shown) =>
      Object.entries(reported).some(
        ([key, value]) => value !== null && value !== (shown[key] ?? value),
      ),
    )
