import { Hand, Monitor, Smartphone } from "lucide-react"
import type { ActivityRecord } from "@/core/activity"
import { Button, cn } from "@/core/ui"
import { useTranslation, writtenDate } from "@/i18n"
import type { ActivityFilters } from "./model/filters"
import {
  type ActivityPlaces,
  activityDeviceLabel,
  activityEventTitle,
  activityScreenLabel,
} from "./model/labels"

interface ActivityEventRowProps {
  event: ActivityRecord
  places: ActivityPlaces
  locale: string
  onFilter: (filters: ActivityFilters) => void
}

const TIME = { hour: "2-digit", minute: "2-digit", second: "2-digit" } as const
const ICONS = new Map<string, typeof Hand>(
  Object.entries({
    app_opened: Smartphone,
    screen_viewed: Monitor,
    control_touched: Hand,
  }),
)

export function ActivityEventRow({ event, places, locale, onFilter }: ActivityEventRowProps) {
  const { t } = useTranslation()
  const { event_type, occurred_at, device_id, screen_id, control_id } = event
  const isControl = event_type === "control_touched"
  const Icon = ICONS.get(event_type) ?? Monitor
  const kind = isControl
    ? t("activity.filters.control", "Parámetro")
    : event_type === "app_opened"
      ? t("activity.app_name", "Aplicación")
      : t("activity.filters.screen", "Pantalla")
  const details = [
    event_type !== "app_opened" && activityDeviceLabel(device_id, places, t),
    isControl && activityScreenLabel(screen_id, t),
  ].filter(Boolean)

  return (
    <li className="flex gap-3 px-4 py-3">
      <span
        className={cn(
          "flex size-9 shrink-0 items-center justify-center rounded-full bg-muted",
          isControl ? "text-primary" : "text-metric-humidity",
        )}
      >
        <Icon aria-hidden="true" className="size-4.5" />
      </span>
      <div className="min-w-0 flex-1">
        <p className="text-[11px] text-muted-foreground">{kind}</p>
        <p className="text-sm font-medium">{activityEventTitle(event, t)}</p>
        {details.length > 0 && (
          <p className="text-xs text-muted-foreground">{details.join(" · ")}</p>
        )}
        {isControl && control_id && (
          <Button
            variant="link"
            size="sm"
            className="px-0"
            onClick={() =>
              onFilter({
                screenId: screen_id ?? "",
                deviceId: device_id ?? "",
                controlId: control_id,
              })
            }
          >
            {t("activity.view_recent", "Ver últimas interacciones")}
          </Button>
        )}
      </div>
      <time dateTime={occurred_at} className="tabular shrink-0 text-xs text-muted-foreground">
        {writtenDate(occurred_at, TIME, locale)}
      </time>
    </li>
  )
}
