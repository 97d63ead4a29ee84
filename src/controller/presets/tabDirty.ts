import type { StoreApi } from "zustand"
import type { DashboardTabId } from "@/controller/dashboard"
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

type Form = Pick<StoreApi<{ isDirty: boolean }>, "getState" | "subscribe">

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

/** Calls `onClean` once everything in the tab is stored or discarded. */
export function whenTabIsClean(
  deviceId: string,
  tab: DashboardTabId,
  onClean: () => void,
): () => void {
  const look = () => isTabDirty(deviceId, tab) || onClean()
  const removers = FORMS[tab].map((formOf) => formOf(deviceId).subscribe(look))
  look()
  return () => {
    for (const remove of removers) remove()
  }
}

export const isAnyTabDirty = (deviceId: string): boolean =>
  (Object.keys(FORMS) as DashboardTabId[]).some((tab) => isTabDirty(deviceId, tab))
