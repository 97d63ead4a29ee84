import { ChevronRight, WifiOff } from "lucide-react"
import type { ReactNode } from "react"
import { variantFromDashboardId } from "@/controller/commands"
import type { DeviceRecord } from "@/core/deviceApi"
import { Button, cn, ErrorBoundary, ErrorState, keyboardScroll, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { RealtimeStatus } from "@/live/realtime"
import { useDeviceReportsStore } from "@/live/telemetry"
import { useReadingAge } from "@/live/views"
import { CONTROLLER_TYPE, type DashboardComponent } from "./model/definition"
import { useDashboardStream } from "./useDashboardStream"
import { useDeviceDashboard } from "./useDeviceDashboard"
import { resolveWidget } from "./widgets/registry"

interface DeviceDashboardProps {
  deviceId: string
  dashboardId: string
  initialData?: DeviceRecord
}

export function DeviceDashboard({ deviceId, dashboardId, initialData }: DeviceDashboardProps) {
  const { t } = useTranslation()
  const { dashboard, components, error, isLoading, retry, loadDemo } = useDeviceDashboard(
    deviceId,
    dashboardId,
    initialData,
  )
  const { connectionStatus } = useDashboardStream(deviceId)

  if (isLoading) {
    return (
      <div className="flex h-full min-h-60 flex-col items-center justify-center gap-3 text-sm text-muted-foreground">
        <Spinner className="size-8" />
        {t("dashboard.loading", "Cargando")}
      </div>
    )
  }
  if (error) {
    return (
      <ErrorState
        className="h-full"
        title={t("dashboard.error_loading", "Error al cargar")}
        description={error}
        onRetry={retry}
      />
    )
  }
  if (!dashboard) return null

  const widgets = components.map((component, index) => (
    <Widget
      // biome-ignore lint/suspicious/noArrayIndexKey: a definition never changes its order
      key={`${component.type || "widget"}-${index}`}
      component={component}
      deviceId={deviceId}
      dashboardId={dashboardId}
      theme={dashboard.definition?.theme}
    />
  ))
  if (components.length === 1 && components[0]?.type === CONTROLLER_TYPE) return widgets

  return (
    <div className="mx-auto max-w-5xl space-y-4 p-4 sm:p-6">
      <div className="flex flex-wrap items-center gap-x-2 text-sm text-muted-foreground">
        <span className="break-all">{dashboard.dashboard_id}</span>
        <span aria-hidden="true">·</span>
        <span>v{dashboard.schema_version}</span>
        <span aria-hidden="true">·</span>
        <ConnectionState status={connectionStatus} />
        <Button variant="outline" className="ml-auto" onClick={loadDemo}>
          {t("dashboard.demo", "Demo")}
        </Button>
      </div>
      {components.length === 0 ? (
        <p className="py-12 text-center text-sm text-muted-foreground">
          {t("dashboard.no_components", "Sin componentes en este dashboard.")}
        </p>
      ) : (
        <Readings>{widgets}</Readings>
      )}
      <details className="group rounded-xl border">
        <summary className="flex min-h-11 cursor-pointer list-none items-center gap-2 px-4 text-sm font-medium [&::-webkit-details-marker]:hidden">
          <ChevronRight
            aria-hidden="true"
            className="size-4 transition-transform group-open:rotate-90"
          />
          JSON
        </summary>
        <pre ref={keyboardScroll} className="max-h-[220px] overflow-auto border-t p-4 text-xs">
          {JSON.stringify(dashboard.definition, null, 2)}
        </pre>
      </details>
    </div>
  )
}

function ConnectionState({ status }: { status: RealtimeStatus }) {
  const { t } = useTranslation()
  if (status === "connected") {
    return (
      <span className="flex items-center gap-1.5 text-leaf">
        <span aria-hidden="true" className="size-2 rounded-full bg-leaf" />
        {t("dashboard.status_online", "En línea")}
      </span>
    )
  }
  if (status === "connecting") {
    return (
      <span className="flex items-center gap-1.5">
        <Spinner className="size-3.5" />
        {t("dashboard.status_reconnecting", "Reconectando...")}
      </span>
    )
  }
  return (
    <span className="flex items-center gap-1.5">
      <WifiOff aria-hidden="true" className="size-3.5" />
      {t("dashboard.status_offline", "Sin conexión")}
    </span>
  )
}

/** The service keeps answering for a silent device, whose last values must not pass for present. */
function Readings({ children }: { children: ReactNode }) {
  const lastReportAt = useDeviceReportsStore((state) => state.lastReportAt)
  const { text, isFresh } = useReadingAge(lastReportAt)
  const isOld = lastReportAt > 0 && !isFresh
  return (
    <>
      {lastReportAt > 0 && (
        <p className={cn("tabular text-sm", isOld ? "text-warn" : "text-muted-foreground")}>
          {text}
        </p>
      )}
      <div className={cn("grid gap-4 md:grid-cols-2", isOld && "opacity-50 grayscale")}>
        {children}
      </div>
    </>
  )
}

interface WidgetProps {
  component: DashboardComponent
  deviceId: string
  dashboardId: string
  theme: unknown
}

function Widget({ component, deviceId, dashboardId, theme }: WidgetProps) {
  const { t } = useTranslation()
  const Found = resolveWidget(component)
  if (!Found) {
    return (
      <p className="rounded-xl border border-dashed p-4 text-sm text-muted-foreground">
        {t("dashboard.widget_unsupported", "Widget no soportado: {{type}}", {
          type: component.type || "unknown",
        })}
      </p>
    )
  }
  const variant = component.variant ?? variantFromDashboardId(dashboardId)
  return (
    <ErrorBoundary>
      <Found definition={{ ...component, theme, variant, dashboardId }} deviceId={deviceId} />
    </ErrorBoundary>
  )
}
