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

const FORMS = {
  overview: [],
  co2: [useCO2Form],
  light: [useLightForm],
  fan: [useFanForm],
  exits: [useExitsForm, useExit1Form, useExit2Form, useExit3Form, useExit4Form],
  general: [useGeneralForm],
} satisfies Record<DashboardTabId, ((deviceId: string) => { getState(): { isDirty: boolean } })[]>

/** Whether the tab holds an edit that isn't stored yet, at this moment. */
export const isTabDirty = (deviceId: string, tab: DashboardTabId): boolean =>
  FORMS[tab].some((formOf) => formOf(deviceId).getState().isDirty)

export const isAnyTabDirty = (deviceId: string): boolean =>
  (Object.keys(FORMS) as DashboardTabId[]).some((tab) => isTabDirty(deviceId, tab))
