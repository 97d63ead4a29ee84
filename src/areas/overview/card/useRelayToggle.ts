import { useQueryClient } from "@tanstack/react-query"
import { useRef, useState } from "react"
import { toast } from "sonner"
import { isFan32ARestAvailable, setRelayState, useRelayNews } from "@/controller/commands"
import { getExitProfile } from "@/controller/exits"
import { fetchSetpoint, setpointKey } from "@/controller/setpoint"
import { hasNetwork } from "@/core/platform"
import { useTranslation } from "@/i18n"

interface RelayToggleDeps {
  send: typeof setRelayState
  getAssignedProfile: (deviceId: string, exit: number) => Promise<string | undefined>
}

/** Reads the exit's profile afresh, and lets the screen see what was read. */
function useAssignedProfile(): RelayToggleDeps["getAssignedProfile"] {
  const cache = useQueryClient()
  return async (deviceId, exit) => {
    const document = await fetchSetpoint(deviceId)
    cache.setQueryData(setpointKey(deviceId), document)
    return getExitProfile(document.targets ?? {}, exit)
  }
}

export function useRelayToggle(
  deviceId: string,
  detected: boolean,
  deps: Partial<RelayToggleDeps> = {},
) {
  const { t } = useTranslation()
  const { tellEnd, tellFailure } = useRelayNews()
  const readProfile = useAssignedProfile()
  const { send = setRelayState, getAssignedProfile = readProfile } = deps
  const [pendingRelay, setPendingRelay] = useState<number | null>(null)
  const inFlight = useRef(false)

  async function toggle(exit: number, isOn: boolean | null | undefined): Promise<void> {
    if (!detected) {
      toast.error(t(hasNetwork() ? "overview.v2.relay_no_signal" : "common.offline"))
      return
    }
    if (!isFan32ARestAvailable()) {
      toast.error(t("velkor_fan.rest_unavailable"))
      return
    }
    if (inFlight.current || typeof isOn !== "boolean") return
    inFlight.current = true
    setPendingRelay(exit)
    try {
      // Another profile than manual would fight the command, and may have been set elsewhere.
      if ((await getAssignedProfile(deviceId, exit)) !== "manual") {
        toast.warning(t("velkor_fan.exits.manual_toggle_hint"))
        return
      }
      tellEnd(await send(deviceId, exit, !isOn))
    } catch (error) {
      tellFailure(error)
    } finally {
      inFlight.current = false
      setPendingRelay(null)
    }
  }

  return { toggle, pendingRelay }
}
