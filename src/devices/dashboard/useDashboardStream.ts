import { useEffect } from "react"
import { toast } from "sonner"
import { type FwOtaPush, useFwOtaEventsStore } from "@/controller/commands"
import { serviceNow } from "@/core/clock"
import { useTranslation } from "@/i18n"
import { type RealtimeMessage, useRealtimeSocket } from "@/live/realtime"
import {
  normalizeTelemetry,
  useDashboardTelemetryStore,
  useDeviceReportsStore,
} from "@/live/telemetry"
import { useSocketLeader } from "./useSocketLeader"

const CHANNELS = ["telemetry", "outputs", "alarms", "commands_ack"]

/** True when the message held a value of the device that is shown now. */
function applyReport({ type, device_id, ...message }: RealtimeMessage): boolean {
  const reportedAt = type === "output" ? message.reported_at : message.timestamp
  if (!useDeviceReportsStore.getState().accepts(type, reportedAt, serviceNow())) return false
  const values = normalizeTelemetry(
    type === "output"
      ? { ...(message.states as object), device_id, reported_at: message.reported_at }
      : { metrics: message.metrics ?? {}, device_id, timestamp: message.timestamp },
  )
  if (Object.keys(values).length === 0) return false
  useDashboardTelemetryStore.getState().setTelemetry(values)
  useDeviceReportsStore.setState({ lastReportAt: serviceNow() })
  return true
}

/** A notice lies over the screen: one that never ends would hide it. */
const LONGEST_NOTICE = 500

const textOf = ({ message }: RealtimeMessage) =>
  typeof message === "string" ? message.slice(0, LONGEST_NOTICE) : ""

const isReport = ({ type }: RealtimeMessage) => type === "telemetry" || type === "output"

export function useDashboardStream(deviceId: string) {
  const { t } = useTranslation()
  const { isPrimary, broadcast, onMessage } = useSocketLeader(deviceId)
  const { status, subscribe, on } = useRealtimeSocket({ enabled: isPrimary })

  useEffect(() => {
    if (status !== "connected") return
    for (const channel of CHANNELS) subscribe(channel, { device_id: deviceId })
  }, [status, subscribe, deviceId])

  useEffect(() => {
    const handlers: Record<string, (message: RealtimeMessage) => void> = {
      telemetry: (message) => applyReport(message) && broadcast(message),
      output: (message) => applyReport(message) && broadcast(message),
      alarm: (message) => {
        if (message.message) toast.error(textOf(message) || t("alarms.alarm"))
        broadcast(message)
      },
      command_ack: (message) => {
        const text = textOf(message)
        if (message.status === "success") {
          toast.success(text || t("dashboard.command_ok", "Comando OK"))
        } else {
          toast.error(text || t("dashboard.command_failed", "Comando fallido"))
        }
        broadcast(message)
      },
      fw_ota: (message) => {
        useFwOtaEventsStore.getState().applyWsEvent(message as unknown as FwOtaPush)
        broadcast(message)
      },
    }
    const removers = Object.entries(handlers).map(([type, handle]) =>
      on(type, (message) => {
        if (message.device_id === deviceId) handle(message)
      }),
    )
    return () => {
      for (const remove of removers) remove()
    }
  }, [on, broadcast, deviceId, t])

  useEffect(
    () =>
      onMessage((message) => {
        if (message.device_id === deviceId && isReport(message)) applyReport(message)
      }),
    [onMessage, deviceId],
  )

  return { connectionStatus: status }
}
