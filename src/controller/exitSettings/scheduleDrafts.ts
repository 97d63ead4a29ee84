import { create } from "zustand"
import { EXIT_NUMBERS } from "@/controller/fields"
import { createDeviceStoreCache } from "@/controller/setpoint"
import { isEdited, type ScheduleDraft, UNKNOWN_SCHEDULE } from "./model/scheduleDraft"
import { useSchedulesInFlight } from "./scheduleSaves"

/** By device and exit. An edited schedule isn't lost by a look at another exit or tab. */
export const draftOf = createDeviceStoreCache(() => create<ScheduleDraft>()(() => UNKNOWN_SCHEDULE))

export const isInFlight = (key: string) => useSchedulesInFlight.getState().keys.has(key)

const unsentDrafts = (deviceId: string) =>
  EXIT_NUMBERS.map((exit) => `${deviceId}:${exit}`)
    .filter((key) => !isInFlight(key))
    .map(draftOf)
    .filter((draft) => isEdited(draft.getState()))

/** True while a schedule was changed that nobody has sent to the controller. */
export const hasUnsentSchedule = (deviceId: string): boolean => unsentDrafts(deviceId).length > 0

export function dropUnsentSchedules(deviceId: string): void {
  for (const draft of unsentDrafts(deviceId)) {
    draft.setState(({ baseline }) => ({ phase: "clean", draft: baseline, touched: new Map() }))
  }
}
