import { useQuery } from "@tanstack/react-query"
import { useCallback, useLayoutEffect } from "react"
import { isEndToEndMode } from "@/core/config"
import type { DeviceRecord } from "@/core/deviceApi"
import { client, failureReason, pathSegment, useFailureText } from "@/core/http"
import { useTranslation } from "@/i18n"
import {
  normalizeTelemetry,
  type TelemetryMap,
  useDashboardTelemetryStore,
  useDeviceReportsStore,
} from "@/live/telemetry"
import { type DashboardRecord, dashboardComponents, toDashboard } from "./model/definition"
import { useDashboardPolling } from "./useDashboardPolling"

const DEMO_VALUES: TelemetryMap = {
  temp_1_c: 26.5,
  humidity_rh: 75,
  co2_ppm: 2100,
  fan_in_pct: 80,
  fan_out_pct: 100,
  light_pct: 100,
  out_1_state: true,
  out_2_state: true,
  out_3_state: false,
  out_4_state: false,
  csp: 800,
  chys: -50,
}

async function fetchDashboard(dashboardId: string, signal: AbortSignal): Promise<DashboardRecord> {
  try {
    // Without an id the address would be that of all dashboards.
    if (!dashboardId) throw new Error()
    const { data } = await client.get(`/dashboards/${pathSegment(dashboardId)}`, { signal })
    const dashboard = toDashboard(data)
    if (!dashboard) throw new Error()
    return dashboard
  } catch (error) {
    if (!isEndToEndMode()) throw error
    return (await import("./demoDashboard")).DEMO_DASHBOARD
  }
}

export function useDeviceDashboard(
  deviceId: string,
  dashboardId: string,
  initialData: DeviceRecord | undefined,
) {
  const { t, i18n } = useTranslation()
  const failureText = useFailureText()
  const { data, error, isFetching, refetch } = useQuery({
    queryKey: ["dashboard", dashboardId, i18n.language],
    queryFn: ({ signal }) => fetchDashboard(dashboardId, signal),
    retry: false,
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: 0,
  })

  // biome-ignore lint/correctness/useExhaustiveDependencies: the record is only the first picture
  useLayoutEffect(() => {
    useDeviceReportsStore.getState().startAnew()
    useDashboardTelemetryStore.getState().resetTelemetry(normalizeTelemetry(initialData))
  }, [deviceId, dashboardId])
  useDashboardPolling(deviceId)

  const loadDemo = useCallback(
    () => useDashboardTelemetryStore.getState().setTelemetry(DEMO_VALUES),
    [],
  )
  return {
    dashboard: data ?? null,
    components: dashboardComponents(data),
    error: error
      ? failureText(
          error,
          failureReason(error, t("dashboard.error_unexpected", "Error inesperado")),
        )
      : null,
    isLoading: isFetching && !data,
    retry: refetch,
    loadDemo,
  }
}
