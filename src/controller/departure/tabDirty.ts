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
    failedStamp: number | undefined
    isWaitingFor(document: SetpointDocument): boolean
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

const findTab = (isWanted: (tab: DashboardTabId) => boolean) =>
  (Object.keys(FORMS) as DashboardTabId[]).find(isWanted)

/** The tab with an edit that isn't stored yet. */
export const findDirtyTab = (deviceId: string) => findTab((tab) => isTabDirty(deviceId, tab))

/** The tab with a change that the controller hasn't taken, by what was last read of it. */
export const findWaitingTab = (deviceId: string, document: SetpointDocument) =>
  findTab((tab) => FORMS[tab].some((formOf) => formOf(deviceId).getState().isWaitingFor(document)))
