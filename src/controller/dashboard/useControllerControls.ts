import { useEffect, useRef, useState } from "react"
import { toast } from "sonner"
import { isFan32ARestAvailable, setRelayState, useRelayNews } from "@/controller/commands"
import { recordActivity } from "@/core/activity"
import { useTranslation } from "@/i18n"

export interface RelayState {
  id: number
  label: string
  /** Absent while the controller has not reported it. */
  on: boolean | undefined
}

export function useControllerControls(deviceId: string | undefined, relays: readonly RelayState[]) {
  const { t } = useTranslation()
  const { tellEnd, tellFailure } = useRelayNews()
  const [isSaving, setSaving] = useState(false)
  const inFlight = useRef<object | undefined>(undefined)

  // biome-ignore lint/correctness/useExhaustiveDependencies: the command belongs to this device.
  useEffect(() => {
    setSaving(false)
    return () => {
      inFlight.current = undefined
    }
  }, [deviceId])

  async function toggleRelay(channel: number): Promise<void> {
    if (!isFan32ARestAvailable() || !deviceId) {
      toast.error(t("velkor_fan.rest_unavailable", "REST API no disponible"))
      return
    }
    const on = relays.find((relay) => relay.id === channel)?.on
    if (inFlight.current || on === undefined) return
    const token = {}
    inFlight.current = token
    const isCurrent = () => inFlight.current === token
    setSaving(true)
    try {
      await recordActivity([
        {
          eventType: "control_touched",
          screenId: "co2_fan.exits",
          deviceId,
          controlId: `exit${channel}.manual_relay`,
        },
      ])
      const end = await setRelayState(deviceId, channel, !on)
      if (isCurrent()) tellEnd(end)
    } catch (error) {
      if (isCurrent()) tellFailure(error)
    }
    if (!isCurrent()) return
    inFlight.current = undefined
    setSaving(false)
  }

  return { isSaving, toggleRelay }
}
