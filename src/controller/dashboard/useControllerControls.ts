import { useEffect, useRef, useState } from "react"
import { toast } from "sonner"
import { isFan32ARestAvailable, setRelayState } from "@/controller/commands"
import { recordActivity } from "@/core/activity"
import { CommandPollingTimeoutError } from "@/core/deviceApi"
import { failureReason } from "@/core/http"
import { useTranslation } from "@/i18n"

export interface RelayState {
  id: number
  label: string
  /** Absent while the controller has not reported it. */
  on: boolean | undefined
}

export function useControllerControls(deviceId: string | undefined, relays: readonly RelayState[]) {
  const { t } = useTranslation()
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
      const { status } = await setRelayState(deviceId, channel, !on)
      if (isCurrent() && status !== "success" && status !== "pending") {
        toast.error(t("velkor_fan.command_status", "Comando {{status}}", { status }))
      }
    } catch (error) {
      // No answer in time is no failure: the telemetry will show whether the relay moved.
      if (isCurrent() && !(error instanceof CommandPollingTimeoutError)) {
        const message = failureReason(error, "unknown_error")
        toast.error(
          t("velkor_fan.command_send_error", "Error al enviar el comando: {{message}}", {
            message,
          }),
        )
      }
    }
    if (!isCurrent()) return
    inFlight.current = undefined
    setSaving(false)
  }

  return { isSaving, toggleRelay }
}
