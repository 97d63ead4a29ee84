import { Activity, ChartSpline } from "lucide-react"
import { useCallback, useMemo, useState } from "react"
import { useSearchParams } from "react-router"
import { toast } from "sonner"
import { features } from "@/core/config"
import { isNativeRuntime } from "@/core/platform"
import { useAuthStore } from "@/core/session"
import {
  Card,
  EmptyState,
  ErrorState,
  InfoSheet,
  Spinner,
  Tabs,
  TabsContent,
  TabsList,
  TabsTrigger,
} from "@/core/ui"
import { ActivityView, useActivityFilters } from "@/history/activity"
import { HistoryExpertCard } from "@/history/expertCard"
import { NOBODY, useHistoryOwnerKey } from "@/history/lines"
import type { HistorySeriesRef } from "@/history/sensors"
import { type Translate, useTranslation } from "@/i18n"
import { HistoryGraphsTab } from "./HistoryGraphsTab"
import type { HistoryAreaGroup, HistoryDevice } from "./model/areaGroups"
import { useHistoryPrefsStore } from "./prefs"
import { useHistoryAreas } from "./useHistoryAreas"
import { useOwnPrefs } from "./useOwnPrefs"

export function HistoryPage() {
  const { t, i18n } = useTranslation()
  const [search] = useSearchParams()
  const isNative = isNativeRuntime()
  const [tab, setTab] = useState(isNative && search.get("activity") === "1" ? "activity" : "graphs")
  const { areas, isKnown, isFailed, retry } = useHistoryAreas()
  const { series, range, storedArea } = useOwnPrefs(areas)
  const { setArea, setRange, toggle } = useHistoryPrefsStore.getState()
  const area = areas.find(({ id }) => id === storedArea) ?? areas[0]
  const deviceNames = useMemo(() => byDevice(areas, ({ record }) => record.name), [areas])
  const deviceAreaNames = useMemo(() => byDevice(areas, (_, { name }) => name), [areas])
  const activityIdentity = useActivityIdentity()
  const activityFilters = useActivityFilters(activityIdentity, {
    deviceId: search.get("deviceId") ?? "",
    controlId: search.get("controlId") ?? "",
  })
  const toggleSeries = useCallback(
    (ref: HistorySeriesRef) => {
      if (!toggle(ref)) toast(t("history.v2.max_series", "Máximo 6 series a la vez"))
    },
    [toggle, t],
  )
  const locale = i18n.language || "es"

  return (
    <Tabs
      value={tab}
      onValueChange={setTab}
      data-testid="history-page"
      className="mx-auto flex max-w-7xl flex-col gap-4 p-4 pb-10 sm:p-6"
    >
      <header
        data-testid="history-page-header"
        className="flex flex-wrap items-center justify-between gap-x-4 gap-y-3"
      >
        <div className="min-w-0 flex-1 basis-40">
          <h1 className="text-title font-semibold">{t("history.title", "Historial")}</h1>
          <p data-testid="history-subtitle" className="mt-0.5 text-sm text-muted-foreground">
            {tab === "activity" ? t("activity.recent_subtitle") : seriesSubtitle(t, series)}
          </p>
        </div>
        <div className="flex items-center gap-3">
          <TabsList
            data-testid="history-view-tabs"
            aria-label={t("activity.tabs.aria", "Vistas del historial")}
          >
            <TabsTrigger value="graphs" data-testid="history-view-graphs-tab">
              <ChartSpline aria-hidden="true" />
              {t("activity.tabs.graphs", "Gráficas")}
            </TabsTrigger>
            {isNative && (
              <TabsTrigger value="activity" data-testid="history-view-activity-tab">
                <Activity aria-hidden="true" />
                {t("activity.tabs.activity", "Actividad")}
              </TabsTrigger>
            )}
          </TabsList>
          {tab === "graphs" && (
            <InfoSheet
              title={t("history.title", "Historial")}
              subtitle={t("history.info.subtitle", "Qué es y cómo se usa")}
              ariaLabel={t("history.info.aria", "Cómo funciona esta vista")}
              testId="history-info"
              sections={INFO_SECTIONS.map((section) => ({
                label: t(`history.info.labels.${section}`),
                content: t(`history.info.${section}`),
              }))}
            />
          )}
        </div>
      </header>
      <TabsContent value="graphs">
        {area ? (
          <HistoryGraphsTab
            areas={areas}
            area={area}
            deviceNames={deviceNames}
            series={series}
            range={range}
            locale={locale}
            onAreaSelect={setArea}
            onRangeChange={setRange}
            onToggleSeries={toggleSeries}
          >
            {features.experts && (
              <HistoryExpertCard
                areaId={area.id}
                areaName={area.name ?? t("history.v2.no_area", "Sin área")}
                areaDeviceIds={area.devices.map(({ key }) => key)}
                series={series}
                range={range}
                deviceNames={deviceNames}
              />
            )}
          </HistoryGraphsTab>
        ) : isFailed ? (
          <ErrorState
            title={t("history.v2.error", "No se pudo cargar el historial")}
            onRetry={retry}
          />
        ) : isKnown ? (
          <Card data-testid="history-no-devices">
            <EmptyState
              icon={<ChartSpline aria-hidden="true" />}
              title={t("history.v2.no_devices_title")}
              description={t("history.v2.no_devices_desc")}
            />
          </Card>
        ) : (
          <div className="flex min-h-60 items-center justify-center">
            <Spinner label={t("common.loading")} />
          </div>
        )}
      </TabsContent>
      {isNative && (
        <TabsContent value="activity">
          <ActivityView
            identity={activityIdentity}
            {...activityFilters}
            deviceNames={deviceNames}
            deviceAreaNames={deviceAreaNames}
            areDevicesKnown={isKnown}
            locale={locale}
          />
        </TabsContent>
      )}
    </Tabs>
  )
}

function byDevice(
  areas: readonly HistoryAreaGroup[],
  textOf: (device: HistoryDevice, area: HistoryAreaGroup) => string | null,
): Record<string, string> {
  return Object.fromEntries(
    areas.flatMap((area) =>
      area.devices.flatMap((device) => {
        const text = textOf(device, area)
        return text === null ? [] : [[device.key, text]]
      }),
    ),
  )
}

/** The log belongs to a session, not merely to a remembered user. */
function useActivityIdentity(): string {
  const owner = useHistoryOwnerKey()
  return useAuthStore(({ isAuthenticated, token }) => (isAuthenticated && token ? owner : NOBODY))
}

const INFO_SECTIONS = ["what_it_is", "what_for", "how_to_use", "example", "more"] as const

function seriesSubtitle(t: Translate, series: readonly HistorySeriesRef[]): string {
  if (series.length === 0) {
    return t("history.v2.subtitle_empty", "Toca sensores para compararlos")
  }
  const devices = new Set(series.map(({ device }) => device)).size
  return [
    t("history.v2.series_count", "{{count}} series", { count: series.length }),
    t("history.v2.devices_count", "{{count}} dispositivos", { count: devices }),
  ].join(" · ")
}
