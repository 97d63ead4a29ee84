import { type ReactNode, useCallback, useMemo } from "react"
import { serviceNow } from "@/core/clock"
import { useLayoutMode } from "@/core/platform"
import { Tabs, TabsContent, useIsDarkMode } from "@/core/ui"
import { HistoryChartCard, type HistoryChartItem, useChartView } from "@/history/chart"
import { CsvExportButton } from "@/history/csv"
import { useHistoryLines } from "@/history/lines"
import { assignSeriesStyles, latestIn, pointsIn } from "@/history/plot"
import {
  getHistorySensor,
  type HistoryRangeId,
  type HistorySeriesRef,
  historyRangeMs,
  isSameSeries,
} from "@/history/sensors"
import { useTranslation } from "@/i18n"
import { type AreaIcon, HistoryAreaChips } from "./HistoryAreaChips"
import { HistoryRangeBar } from "./HistoryRangeBar"
import { HistorySensorDock } from "./HistorySensorDock"
import type { HistoryAreaGroup } from "./model/areaGroups"

const PHONE_CHART_PX = 262
const DESK_CHART_PX = 380

interface HistoryGraphsTabProps {
  areas: readonly HistoryAreaGroup<AreaIcon>[]
  area: HistoryAreaGroup<AreaIcon>
  deviceNames: Readonly<Record<string, string>>
  series: readonly HistorySeriesRef[]
  range: HistoryRangeId
  locale: string
  onAreaSelect: (id: string) => void
  onRangeChange: (range: HistoryRangeId) => void
  onToggleSeries: (ref: HistorySeriesRef) => void
  /** What stands below the sensors. */
  children?: ReactNode
}

export function HistoryGraphsTab(props: HistoryGraphsTabProps) {
  const { areas, area, deviceNames, series, range, locale } = props
  const { onAreaSelect, onRangeChange, onToggleSeries } = props
  const { t } = useTranslation()
  const dark = useIsDarkMode()
  const isDesk = useLayoutMode() === "desktop"
  const { zoom, setView, showAll, cursor, setCursor } = useChartView()
  const rangeMs = historyRangeMs(range)
  const lines = useHistoryLines({ series, rangeMs, view: zoom?.view ?? null })
  const styles = useMemo(() => assignSeriesStyles(series, dark), [series, dark])
  const items = useMemo((): HistoryChartItem[] => {
    const isMixed = new Set(series.map(({ device }) => device)).size > 1
    return series.map((ref, index) => ({
      ref,
      points: lines.points[index] ?? [],
      style: styles[index]!,
      name: t(`history.v2.sensor_short.${ref.sensor}`),
      device: isMixed ? (deviceNames[ref.device] ?? "") : null,
    }))
  }, [series, lines.points, styles, deviceNames, t])

  const styleOf = useCallback(
    (ref: HistorySeriesRef) => styles[series.findIndex((other) => isSameSeries(other, ref))],
    [series, styles],
  )
  const toggle = useCallback(
    (ref: HistorySeriesRef) => {
      setCursor(null)
      onToggleSeries(ref)
    },
    [setCursor, onToggleSeries],
  )
  const liveEnd = lines.window?.end ?? serviceNow()
  const boundsEnd = zoom?.anchor ?? liveEnd
  const { window } = lines
  const exported = items.filter((_, index) => lines.isOfRange[index])
  const hasExport = window !== null && exported.some(({ points }) => latestIn(points, window))
  const exportSeries = () =>
    exported.map(({ ref, name, points }) => ({
      label: `${name} · ${deviceNames[ref.device] ?? ""}`,
      unit: getHistorySensor(ref.sensor).unit,
      points: window ? pointsIn(points, window) : [],
    }))

  return (
    <Tabs
      value={area.id}
      onValueChange={onAreaSelect}
      data-testid="history-graphs-view"
      className="flex flex-col gap-4"
    >
      <div data-testid="history-chart-controls" className="flex items-center gap-3">
        <HistoryAreaChips areas={areas} series={series} />
        <CsvExportButton
          range={range}
          disabled={!hasExport || lines.isIncomplete}
          getSeries={exportSeries}
        />
      </div>
      <HistoryChartCard
        items={items}
        window={window}
        bounds={{ start: boundsEnd - rangeMs, end: boundsEnd }}
        rangeLabel={t(`history.v2.range_${range}`)}
        zoomed={zoom !== null}
        status={lines.status}
        cursor={cursor}
        onCursor={setCursor}
        onView={(view) => setView(view, liveEnd)}
        onRetry={lines.refetch}
        locale={locale}
        dark={dark}
        height={isDesk ? DESK_CHART_PX : PHONE_CHART_PX}
      />
      <HistoryRangeBar
        value={range}
        onChange={(next) => {
          showAll()
          onRangeChange(next)
        }}
      />
      <TabsContent value={area.id} className="flex flex-col gap-3 pt-1">
        <header className="flex items-baseline justify-between gap-3">
          <h2 className="min-w-0 truncate font-semibold">
            {t("history.v2.sensors_of", "Sensores · {{name}}", {
              name: area.name ?? t("history.v2.no_area", "Sin área"),
            })}
          </h2>
          <p className="shrink-0 text-xs text-muted-foreground">
            {series.length > 0
              ? t("history.v2.in_chart", "{{count}} en la gráfica", { count: series.length })
              : t("history.v2.tap_to_view", "Toca para ver")}
          </p>
        </header>
        <HistorySensorDock
          devices={area.devices}
          styleOf={styleOf}
          onToggle={toggle}
          locale={locale}
        />
      </TabsContent>
      {props.children}
    </Tabs>
  )
}
