import { create } from "zustand"
import { EXIT_NUMBERS } from "@/controller/fields"
import { createDeviceStoreCache } from "@/controller/setpoint"
import { isEdited, type ScheduleDraft, UNKNOWN_SCHEDULE } from "./model/scheduleDraft"
import { useSchedulesInFlight } from "./scheduleSaves"

/** By device and exit. An edited schedule isn't lost by a look at another exit or tab. */
export const draftOf = createDeviceStoreCache(() => create<ScheduleDraft>()(() => UNKNOWN_SCHEDULE))

export const isInFlight = (key: string) => useSchedulesInFlight.getState().keys.has(key)

/** True while a schedule was changed that nobody has sent to the controller. */
export const hasUnsentSchedule = (deviceId: string): boolean =>
  EXIT_NUMBERS.some((exit) => {
    const key = `${deviceId}:${exit}`
    return !isInFlight(key) && isEdited(draftOf(key).getState())
  })
