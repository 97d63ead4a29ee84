import { Crosshair, Expand, MoveHorizontal } from "lucide-react"
import { useMemo } from "react"
import { serviceNow } from "@/core/clock"
import { Button, Card, cn } from "@/core/ui"
import type { ChartPoint, HistoryLines, TimeWindow } from "@/history/lines"
import { type ChartInput, type ChartLine, isLive, newestIn } from "@/history/plot"
import { formatSensorValue, getHistorySensor, isHistorySensorId, seriesId } from "@/history/sensors"
import { useTranslation } from "@/i18n"
import { ChartOverlay } from "./ChartOverlay"
import { HistoryChartCanvas } from "./HistoryChartCanvas"
import { HistoryLegend } from "./HistoryLegend"
import { type HistoryChartItem, readItem } from "./model/items"
import { formatAxisValue, formatMomentLabel } from "./model/labels"
import { MIN_ZOOM_MS } from "./model/zoom"

interface HistoryChartCardProps {
  items: readonly HistoryChartItem[]
  window: TimeWindow | null
  bounds: TimeWindow
  rangeLabel: string
  zoomed: boolean
  status: HistoryLines["status"]
  cursor: number | null
  onCursor: (time: number | null) => void
  onView: (view: TimeWindow | null) => void
  onRetry: () => void
  locale: string
  dark: boolean
  height: number
}

export function HistoryChartCard(props: HistoryChartCardProps) {
  const { items, window, bounds, zoomed, status, cursor, locale, dark, height } = props
  const { t } = useTranslation()
  const lines = useMemo(() => items.map(toLine), [items])
  const formats = useMemo(() => formatsFor(locale), [locale])
  const newest = window && newestIn(items, window)
  const names = items.map(({ name }) => name).join(", ")
  const now = serviceNow()
  const reading = { window, cursor, newest, now }
  const moment = (time: number) => formatMomentLabel(t, { time, now, locale })

  return (
    <Card
      data-testid="history-chart-card"
      aria-busy={status === "loading"}
      className="relative flex flex-col gap-3 overflow-hidden py-4"
    >
      <ChartHeader {...props} newest={newest} now={now} moment={moment} />
      {/* Keeps its room while empty: the sensors below must not move away under the finger. */}
      <div className="min-h-5 px-4">
        {items.length > 0 && <HistoryLegend items={items} reading={reading} locale={locale} />}
      </div>
      {status === "error" && newest && <FailureLine onRetry={props.onRetry} />}
      <div className="relative px-1" style={{ height }}>
        {window && (
          <HistoryChartCanvas
            lines={lines}
            window={window}
            bounds={bounds}
            isZoomed={zoomed}
            minSpan={MIN_ZOOM_MS}
            locale={locale}
            {...formats}
            cursor={cursor}
            onCursor={props.onCursor}
            onView={props.onView}
            height={height}
            ariaLabel={t("history.v2.chart_aria", "Gráfica de {{series}}", { series: names })}
            valueText={`${moment(cursor ?? newest?.t ?? window.end)}: ${items
              .map((item) => readingText(item, readItem(item, reading)?.v, locale))
              .join(", ")}`}
            dark={dark}
          />
        )}
        {!newest && (
          <ChartOverlay isEmpty={items.length === 0} status={status} onRetry={props.onRetry} />
        )}
      </div>
      <GestureHints isShown={items.length > 0} />
      {status === "loading" && (
        <span
          aria-hidden="true"
          className="absolute inset-x-0 bottom-0 h-0.5 animate-pulse bg-leaf"
        />
      )}
    </Card>
  )
}

function readingText(
  { name, device, ref }: HistoryChartItem,
  value: number | undefined,
  locale: string,
): string {
  const { unit } = getHistorySensor(ref.sensor)
  return [name, device, formatSensorValue(ref.sensor, value, locale), unit]
    .filter(Boolean)
    .join(" ")
}

function toLine({ ref, style, points }: HistoryChartItem): ChartLine {
  return { id: seriesId(ref), family: getHistorySensor(ref.sensor).family, ...style, points }
}

function formatsFor(locale: string): Pick<ChartInput, "formatAxis" | "formatValue"> {
  const formatAxis = formatAxisValue(locale)
  return {
    formatAxis,
    formatValue({ id, family }, value) {
      const sensor = id.slice(id.lastIndexOf(":") + 1)
      return isHistorySensorId(sensor)
        ? formatSensorValue(sensor, value, locale)
        : formatAxis(family, value)
    },
  }
}

interface ChartHeaderProps extends HistoryChartCardProps {
  newest: ChartPoint | null
  now: number
  moment: (time: number) => string
}

function ChartHeader({
  status,
  window,
  cursor,
  zoomed,
  rangeLabel,
  onView,
  newest,
  now,
  moment,
}: ChartHeaderProps) {
  const { t } = useTranslation()
  const isLoading = status === "loading"
  const isSilent = status === "ready" && window !== null && !isLive(newest, { now, window })
  const isOld = status === "error" || isSilent
  return (
    <header className="flex min-h-7 items-center justify-between gap-3 px-4">
      <p
        data-testid="history-chart-header"
        className="tabular flex min-w-0 items-center gap-2 text-sm font-medium"
      >
        {cursor !== null ? (
          moment(cursor)
        ) : zoomed && window ? (
          t("history.v2.zoom_window", "Zoom · {{from}} – {{to}}", {
            from: moment(window.start),
            to: moment(window.end),
          })
        ) : (
          <>
            <span
              aria-hidden="true"
              className={cn(
                "size-2 shrink-0 rounded-full",
                isLoading ? "animate-pulse bg-muted-foreground" : isOld ? "bg-warn" : "bg-leaf",
              )}
            />
            {isLoading
              ? `${rangeLabel} · ${t("common.loading")}`
              : isOld
                ? [rangeLabel, newest && moment(newest.t)].filter(Boolean).join(" · ")
                : t("history.v2.live", "En vivo · {{range}}", { range: rangeLabel })}
          </>
        )}
      </p>
      {zoomed && (
        <Button
          variant="secondary"
          size="sm"
          data-testid="history-zoom-reset"
          className="touch-target min-h-7 rounded-full"
          onClick={() => onView(null)}
        >
          {t("history.v2.see_all", "Ver todo")}
        </Button>
      )}
    </header>
  )
}

/** Over lines that are known from earlier, so that nobody takes them for the newest. */
function FailureLine({ onRetry }: { onRetry: () => void }) {
  const { t } = useTranslation()
  return (
    <div
      role="alert"
      data-testid="history-chart-outdated"
      className="mx-4 flex items-center justify-between gap-3 rounded-lg bg-warn/10 pl-3 text-sm"
    >
      {t("history.v2.error", "No se pudo cargar el historial")}
      <Button variant="ghost" size="sm" onClick={onRetry}>
        {t("history.v2.retry", "Reintentar")}
      </Button>
    </div>
  )
}

function GestureHints({ isShown }: { isShown: boolean }) {
  const { t } = useTranslation()
  const hints = [
    { icon: MoveHorizontal, text: t("history.v2.hint_slide", "Desliza: valores") },
    { icon: Expand, text: t("history.v2.hint_pinch", "Pellizca: zoom") },
    { icon: Crosshair, text: t("history.v2.hint_double", "Doble toque: todo") },
  ]
  return (
    <ul
      className={cn(
        "flex flex-wrap justify-center gap-x-4 gap-y-1 px-4 text-[11px] text-muted-foreground",
        !isShown && "invisible",
      )}
    >
      {hints.map(({ icon: Icon, text }) => (
        <li key={text} className="flex items-center gap-1">
          <Icon aria-hidden="true" className="size-3" />
          {text}
        </li>
      ))}
    </ul>
  )
}
