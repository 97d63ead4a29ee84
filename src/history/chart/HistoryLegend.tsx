import { formatSensorValue, getHistorySensor, seriesId } from "@/history/sensors"
import { type HistoryChartItem, type Reading, readItem } from "./model/items"

interface HistoryLegendProps {
  items: readonly HistoryChartItem[]
  reading: Reading
  locale: string
}

export function HistoryLegend({ items, reading, locale }: HistoryLegendProps) {
  return (
    <ul data-testid="history-legend" className="flex flex-wrap gap-x-4 gap-y-1.5">
      {items.map((item) => {
        const { ref, style, name, device } = item
        const value = formatSensorValue(ref.sensor, readItem(item, reading)?.v, locale)
        return (
          <li
            key={seriesId(ref)}
            data-testid={`history-legend-${ref.device}-${ref.sensor}`}
            className="flex min-w-0 items-center gap-1.5 text-xs"
          >
            <LineSample color={style.color} dashed={style.dash.length > 0} />
            <span className="shrink-0 text-muted-foreground">{name}</span>
            {device && (
              <span className="max-w-28 truncate rounded-full bg-muted px-1.5 py-px text-[11px] text-muted-foreground">
                {device}
              </span>
            )}
            <span
              className="tabular text-sm font-semibold whitespace-nowrap"
              style={{ color: style.color }}
            >
              {value}{" "}
              <span className="text-xs font-medium">{getHistorySensor(ref.sensor).unit}</span>
            </span>
          </li>
        )
      })}
    </ul>
  )
}

function LineSample({ color, dashed }: { color: string; dashed: boolean }) {
  return (
    <svg width="14" height="3" aria-hidden="true" className="shrink-0">
      <line
        x1="1.5"
        x2="12.5"
        y1="1.5"
        y2="1.5"
        stroke={color}
        strokeWidth="3"
        strokeLinecap={dashed ? "butt" : "round"}
        strokeDasharray={dashed ? "4 3" : undefined}
      />
    </svg>
  )
}
