import { useEffect, useState } from "react"
import { useFwOtaEventsStore } from "@/controller/commands"
import { devicePath } from "@/core/deviceApi"
import { client } from "@/core/http"
import { errorMessageOr, logger } from "@/core/log"
import { toFirmwareComponents } from "./model/answers"
import {
  applyFirmwareEvents,
  type FirmwareComponents,
  SIGN_MS,
  updateRunsUntil,
} from "./model/firmware"

async function fetchFirmwareComponents(deviceId: string): Promise<FirmwareComponents> {
  const path = `${devicePath(deviceId)}/firmware-components`
  return toFirmwareComponents((await client.get(path)).data)
}

function useFirmwareComponents(deviceId: string): FirmwareComponents | undefined {
  const [components, setComponents] = useState<FirmwareComponents>()
  const events = useFwOtaEventsStore((state) => state.events)

  useEffect(() => {
    let gone = false
    async function load() {
      if (document.visibilityState === "hidden") return
      try {
        const loaded = await fetchFirmwareComponents(deviceId)
        if (!gone) setComponents(loaded)
      } catch (error) {
        logger.warn("[UpdateFirmwareCard] GET failed:", errorMessageOr(error, "unknown_error"))
      }
    }
    void load()
    document.addEventListener("visibilitychange", load)
    return () => {
      gone = true
      document.removeEventListener("visibilitychange", load)
    }
  }, [deviceId])

  useEffect(() => {
    setComponents((known) => applyFirmwareEvents(known, events))
  }, [events])

  return components
}

function useIsUpdating(deviceId: string, components: FirmwareComponents | undefined): boolean {
  const events = useFwOtaEventsStore((state) => state.events)
  const startedAt = useFwOtaEventsStore((state) => state.startedAt[deviceId])
  const until = updateRunsUntil(components, events, startedAt)
  const [endedAt, setEndedAt] = useState(0)
  useEffect(() => {
    if (until === undefined) return
    const restMs = until - Date.now()
    // The clock was set back since the last sign: nobody knows how old that is.
    if (restMs > SIGN_MS) return useFwOtaEventsStore.getState().noteStart(deviceId)
    const timer = setTimeout(() => setEndedAt(until), restMs)
    return () => clearTimeout(timer)
  }, [until, deviceId])
  return until !== undefined && until > Math.max(endedAt, Date.now())
}

/** What is installed on the controller, and whether an update is running there. */
export function useFirmware(deviceId: string) {
  const components = useFirmwareComponents(deviceId)
  return { components, isUpdating: useIsUpdating(deviceId, components) }
}
