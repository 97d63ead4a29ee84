import { type UseQueryResult, useMutation, useQuery, useQueryClient } from "@tanstack/react-query"
import { Bell, Clock } from "lucide-react"
import type { ReactNode } from "react"
import { toast } from "sonner"
import { ackDeviceAlarm } from "@/core/deviceApi"
import { logger } from "@/core/log"
import { SEND_ONCE } from "@/core/reads"
import { EmptyState, ErrorState, Notice, Spinner } from "@/core/ui"
import { useTranslation, writtenDate } from "@/i18n"
import { AlarmItem } from "./AlarmItem"
import { type DeviceAlarm, type DeviceAlarmPage, groupAlarmsByDay } from "./model/alarm"
import { deviceAlarmQueries, isUnacknowledged } from "./queries"

const HEADING = { weekday: "short", day: "numeric", month: "short", year: "numeric" } as const

function Loading({ text }: { text: string }) {
  return (
    <p className="flex items-center justify-center gap-3 py-12 text-sm text-muted-foreground">
      <Spinner />
      {text}
    </p>
  )
}

interface ReadAlarmsProps {
  read: UseQueryResult<DeviceAlarmPage>
  loading: string
  loadError: string
  empty: ReactNode
  children: (alarms: DeviceAlarm[]) => ReactNode
}

function ReadAlarms({ read, loading, loadError, empty, children }: ReadAlarmsProps) {
  const { t } = useTranslation()
  const { data, isError, isPaused, refetch } = read
  const alarms = data?.items ?? []
  const hasFailed = isError || isPaused
  const retry = t("alarms.retry", "Retry")

  if (alarms.length > 0) {
    return (
      <div className="space-y-3">
        {/* A failed read doesn't end an alarm: those last read stay. */}
        {hasFailed && (
          <Notice role="alert" action={{ label: retry, run: refetch }}>
            {loadError}
          </Notice>
        )}
        {children(alarms)}
      </div>
    )
  }
  if (hasFailed) {
    return (
      <ErrorState
        title={loadError}
        onRetry={refetch}
        retryLabel={retry}
        isRetrying={read.isFetching}
      />
    )
  }
  return data ? empty : <Loading text={loading} />
}

function useAcknowledge(deviceId: string) {
  const { t } = useTranslation()
  const queryClient = useQueryClient()
  const refresh = () =>
    queryClient.invalidateQueries({ queryKey: deviceAlarmQueries.ofDevice(deviceId) })
  const { mutate, isPending, variables } = useMutation({
    mutationFn: (alarmId: string) => ackDeviceAlarm(deviceId, alarmId),
    ...SEND_ONCE,
    onSuccess: () => {
      toast.success(t("alarms.acked", "Alarm acknowledged"))
      return refresh()
    },
    onError: async (error, alarmId) => {
      logger.error("[DeviceAlarmsSheet] ack failed:", error)
      void refresh()
      // A lost answer doesn't tell whether the service acted.
      const isOpen = await isUnacknowledged(deviceId, alarmId).catch(() => true)
      if (isOpen) toast.error(t("alarms.ack_failed", "Could not acknowledge alarm"))
    },
  })
  return { acknowledge: mutate, acking: isPending ? variables : undefined }
}

export function ActiveAlarms({ deviceId }: { deviceId: string }) {
  const { t } = useTranslation()
  const read = useQuery(deviceAlarmQueries.active(deviceId))
  const { acknowledge, acking } = useAcknowledge(deviceId)
  return (
    <ReadAlarms
      read={read}
      loading={t("alarms.loading_alarms")}
      loadError={t("alarms.load_error", "Could not load alarms")}
      empty={
        <EmptyState
          icon={<Bell />}
          title={t("alarms.empty_title", "No active alarms")}
          data-testid="alarms-empty"
        />
      }
    >
      {(alarms) => (
        <ul className="space-y-3">
          {alarms.map((alarm) => (
            <AlarmItem
              key={alarm.id}
              alarm={alarm}
              acking={acking === alarm.id}
              onAck={() => acknowledge(alarm.id)}
            />
          ))}
        </ul>
      )}
    </ReadAlarms>
  )
}

export function AlarmHistory({ deviceId }: { deviceId: string }) {
  const { t } = useTranslation()
  const read = useQuery(deviceAlarmQueries.history(deviceId))
  return (
    <ReadAlarms
      read={read}
      loading={t("alarms.loading_history")}
      loadError={t("alarms.load_error", "Could not load history")}
      empty={
        <EmptyState
          icon={<Clock />}
          title={t("alarms.history_empty_title", "No alarm history yet")}
          description={t(
            "alarms.history_empty_subtitle",
            "When this device triggers alarms, they will appear here.",
          )}
        />
      }
    >
      {(alarms) =>
        groupAlarmsByDay(alarms).map((day) => (
          <section key={day.key}>
            <h3 className="sticky top-0 z-10 bg-background py-2 text-sm font-semibold text-muted-foreground">
              {day.date ? writtenDate(day.date, HEADING) : "—"}
            </h3>
            <ul className="space-y-3">
              {day.alarms.map((alarm) => (
                <AlarmItem key={alarm.id} alarm={alarm} muted={!alarm.active} />
              ))}
            </ul>
          </section>
        ))
      }
    </ReadAlarms>
  )
}
