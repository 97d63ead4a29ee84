import { Bell, CircleAlert, Clock, type LucideIcon, TriangleAlert } from "lucide-react"
import { serviceNow } from "@/core/clock"
import { Button, cn } from "@/core/ui"
import { alarmTitle } from "@/devices/triggers"
import { tKey, useTranslation, writtenDate } from "@/i18n"
import { type DeviceAlarm, readDate } from "./model/alarm"

interface AlarmItemProps {
  alarm: DeviceAlarm
  onAck?: () => void
  acking?: boolean
  muted?: boolean
}

const URGENT = { Icon: TriangleAlert, tint: "bg-danger/10 text-danger" }
const BY_SEVERITY = new Map<string, { Icon: LucideIcon; tint: string }>([
  ["critical", URGENT],
  ["high", URGENT],
  ["medium", { Icon: CircleAlert, tint: "bg-warn/10 text-warn" }],
])
const OTHER = { Icon: Bell, tint: "bg-muted text-muted-foreground" }

const HOUR = { hour: "2-digit", minute: "2-digit" } as const
const DAY = { day: "numeric", month: "short" } as const

/** With the day, unless it is the one that the reader has in mind. */
function momentText(at: Date | null, expectedDay: Date | null): string {
  if (!at) return ""
  const isExpected = at.toDateString() === expectedDay?.toDateString()
  return writtenDate(at, isExpected ? HOUR : { ...DAY, ...HOUR })
}

export function AlarmItem({ alarm, onAck, acking = false, muted = false }: AlarmItemProps) {
  const { t } = useTranslation()
  const triggeredAt = readDate(alarm.triggered_at)
  // The past ones stand below a heading with their day.
  const triggered = momentText(triggeredAt, onAck ? new Date(serviceNow()) : triggeredAt)
  const { Icon, tint } = BY_SEVERITY.get(alarm.severity ?? "") ?? OTHER
  return (
    <li
      data-testid={`alarm-item-${alarm.id}`}
      className={cn(
        "flex flex-wrap items-start gap-3 rounded-xl border bg-card p-4",
        muted && "opacity-70",
      )}
    >
      <span className={cn("flex size-10 shrink-0 items-center justify-center rounded-full", tint)}>
        <Icon aria-hidden="true" className="size-5" />
      </span>
      <div className="min-w-0 flex-1 basis-36">
        <p className="flex flex-wrap items-baseline gap-x-2">
          <span className="font-semibold break-words">{alarmTitle(alarm.type, t)}</span>
          <span className="text-xs font-medium tracking-wide text-muted-foreground uppercase">
            {alarm.severity ? t(tKey(`alarms.severity.${alarm.severity}`), alarm.severity) : "—"}
          </span>
        </p>
        {alarm.message && <p className="mt-1 line-clamp-3 text-sm break-words">{alarm.message}</p>}
        <p className="tabular mt-1.5 flex items-center gap-1.5 text-xs text-muted-foreground">
          <Clock aria-hidden="true" className="size-3.5" />
          {triggered}
          {alarm.resolved_at &&
            ` ${t("alarms.resolved")} ${momentText(readDate(alarm.resolved_at), triggeredAt)}`}
        </p>
      </div>
      {onAck && !alarm.acknowledged_at && (
        <Button variant="outline" className="ml-auto" disabled={acking} onClick={onAck}>
          {acking ? t("alarms.acking") : t("alarms.ack")}
        </Button>
      )}
      {onAck && alarm.acknowledged_at && (
        <p className="ml-auto text-sm text-muted-foreground">{t("alarms.acked")}</p>
      )}
    </li>
  )
}
