import { useMutation, useQuery, useQueryClient } from "@tanstack/react-query"
import { CircleCheck, Clock, RotateCw } from "lucide-react"
import { toast } from "sonner"
import { ackDeviceAlarm } from "@/core/deviceApi"
import { logger } from "@/core/log"
import { SEND_ONCE } from "@/core/reads"
import { Button, EmptyState, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { AlarmItem } from "./AlarmItem"
import { groupAlarmsByDay } from "./model/alarm"
import { deviceAlarmQueries } from "./queries"

function Loading({ text }: { text: string }) {
  return (
    <p className="flex items-center justify-center gap-3 py-12 text-sm text-muted-foreground">
      <Spinner />
      {text}
    </p>
  )
}

function LoadError({ text, onRetry }: { text: string; onRetry: () => void }) {
  const { t } = useTranslation()
  return (
    <div role="alert" className="flex flex-col items-center gap-4 py-12 text-center">
      <p className="font-medium">{text}</p>
      <Button variant="outline" onClick={onRetry}>
        <RotateCw aria-hidden="true" />
        {t("alarms.retry", "Retry")}
      </Button>
    </div>
  )
}

function useAcknowledge(deviceId: string) {
  const { t } = useTranslation()
  const queryClient = useQueryClient()
  const { mutate, isPending, variables } = useMutation({
    mutationFn: (alarmId: string) => ackDeviceAlarm(deviceId, alarmId),
    ...SEND_ONCE,
    onSuccess: () => {
      toast.success(t("alarms.acked", "Alarm acknowledged"))
      return queryClient.invalidateQueries({ queryKey: deviceAlarmQueries.ofDevice(deviceId) })
    },
    onError: (error) => {
      logger.error("[DeviceAlarmsSheet] ack failed:", error)
      toast.error(t("alarms.ack_failed", "Could not acknowledge alarm"))
    },
  })
  return { acknowledge: mutate, acking: isPending ? variables : undefined }
}

export function ActiveAlarms({ deviceId }: { deviceId: string }) {
  const { t } = useTranslation()
  const { data, isPending, isError, refetch } = useQuery(deviceAlarmQueries.active(deviceId))
  const { acknowledge, acking } = useAcknowledge(deviceId)

  if (isError) {
    return <LoadError text={t("alarms.load_error", "Could not load alarms")} onRetry={refetch} />
  }
  if (isPending) return <Loading text={t("alarms.loading_alarms")} />
  if (data.items.length === 0) {
    return (
      <EmptyState
        icon={<CircleCheck />}
        title={t("alarms.empty_title", "No active alarms")}
        description={t(
          "alarms.empty_subtitle",
          "The device is operating within configured thresholds.",
        )}
        data-testid="alarms-empty"
      />
    )
  }
  return (
    <ul className="space-y-3">
      {data.items.map((alarm) => (
        <AlarmItem
          key={alarm.id}
          alarm={alarm}
          acking={acking === alarm.id}
          onAck={() => acknowledge(alarm.id)}
        />
      ))}
    </ul>
  )
}

export function AlarmHistory({ deviceId }: { deviceId: string }) {
  const { t } = useTranslation()
  const { data, isPending, isError, refetch } = useQuery(deviceAlarmQueries.history(deviceId))

  if (isError) {
    return <LoadError text={t("alarms.load_error", "Could not load history")} onRetry={refetch} />
  }
  if (isPending) return <Loading text={t("alarms.loading_history")} />
  if (data.items.length === 0) {
    return (
      <EmptyState
        icon={<Clock />}
        title={t("alarms.history_empty_title", "No alarm history yet")}
        description={t(
          "alarms.history_empty_subtitle",
          "When this device triggers alarms, they will appear here.",
        )}
      />
    )
  }
  return groupAlarmsByDay(data.items).map((day) => (
    <section key={day.key}>
      <h3 className="sticky top-0 z-10 bg-background py-2 text-sm font-semibold text-muted-foreground">
        {day.date?.toLocaleDateString(undefined, {
          weekday: "short",
          day: "numeric",
          month: "short",
          year: "numeric",
        }) ?? "—"}
      </h3>
      <ul className="space-y-3 pb-3">
        {day.alarms.map((alarm) => (
          <AlarmItem key={alarm.id} alarm={alarm} muted={!alarm.active} />
        ))}
      </ul>
    </section>
  ))
}
