import { MapPin } from "lucide-react"
import { memo, useEffect, useRef } from "react"
import { cn, useInView } from "@/core/ui"
import { DeviceActionsMenu } from "@/devices/actions"
import { DeviceIcon } from "@/devices/icon"
import { DeviceConnectionsButton, DeviceScheduledActionsButton } from "@/devices/sheets"
import { useTranslation } from "@/i18n"
import type { DeviceStatus } from "@/live/records"
import { buildLiveMetrics, type DeviceView, useMotionAllowed } from "@/live/views"
import type { CardDetails, DeviceCardProps } from "./DeviceCard"
import { FirmwareUpdateBadge } from "./FirmwareUpdateBadge"
import { MetricStrip, SelectedMetric } from "./Metrics"
import { MetricTrend } from "./MetricTrend"
import { OutputStrip } from "./OutputStrip"
import { ReadingAge } from "./ReadingAge"
import { SignalIcon } from "./SignalIcon"
import { useRotation } from "./useRotation"

const RINGS: Record<DeviceStatus, string> = {
  critical: "ring-danger/70",
  offline: "ring-border",
  online: "ring-leaf/40",
}

const DOTS: Record<DeviceStatus, string> = {
  critical: "bg-danger",
  offline: "bg-muted-foreground",
  online: "bg-leaf",
}

const UNSEEN_REDRAW_MS = 4000

/** Hundreds of cards get new readings every second: one that is off the screen follows calmly. */
function useCalmView(view: DeviceView | undefined, visible: boolean): DeviceView | undefined {
  const drawn = useRef({ view, at: 0 })
  const now = performance.now()
  if (visible || !drawn.current.view || now - drawn.current.at > UNSEEN_REDRAW_MS) {
    drawn.current = { view, at: now }
  }
  return drawn.current.view
}

export function DeviceGridCard({ onActivate, ...props }: DeviceCardProps & CardDetails) {
  const { device, status, isNew } = props
  const card = useRef<HTMLElement>(null)
  const visible = useInView(card)
  const liveView = useCalmView(props.liveView, visible)

  useEffect(() => {
    if (isNew) card.current?.scrollIntoView({ block: "center" })
  }, [isNew])

  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the dashboard button in it does the same by keyboard
    <article
      ref={card}
      onClick={onActivate}
      data-testid={`device-card-${device.device_id}`}
      data-status={status}
      className={cn(
        "flex w-full max-w-[420px] cursor-pointer flex-col gap-4 rounded-2xl bg-card p-4 ring-1 transition-colors hover:bg-accent/30",
        // The browser neither draws nor animates what is off the screen.
        "[contain-intrinsic-block-size:auto_22rem] [content-visibility:auto]",
        RINGS[status],
      )}
    >
      <CardContent {...props} liveView={liveView} visible={visible} />
    </article>
  )
}

type CardContentProps = DeviceCardProps & Omit<CardDetails, "onActivate"> & { visible: boolean }

const CardContent = memo(function CardContent(props: CardContentProps) {
  const { device, status, typeLabel, roomName, liveView: view, visible } = props
  const { t } = useTranslation()
  const motion = useMotionAllowed()
  const metrics = buildLiveMetrics(view?.values ?? {}, t)
  const [selected, select] = useRotation(metrics.length, motion && visible)
  const metric = metrics[selected]
  if (!metric) return null
  const sensorTone = view?.sensorsFresh ? undefined : "outdated"

  return (
    <>
      <header className="@container">
        <div className="flex items-center gap-x-2 @max-2xs:flex-wrap">
          <h3
            title={device.name}
            className="min-w-0 flex-1 truncate text-lg font-semibold @max-2xs:min-w-min @max-2xs:whitespace-normal"
          >
            {device.name}
          </h3>
          <SignalIcon status={status} />
          <FirmwareUpdateBadge device={device} />
        </div>
        <p className="mt-0.5 flex items-center gap-x-1.5 text-xs tracking-wide text-muted-foreground uppercase @max-2xs:flex-wrap">
          <span className="truncate">{typeLabel}</span>
          <MapPin aria-hidden="true" className="ml-1 size-3 shrink-0" />
          <span className="max-w-1/2 shrink-0 truncate @max-2xs:max-w-4/5">{roomName}</span>
        </p>
      </header>
      <div
        data-testid="device-card-hero"
        className={cn("flex flex-wrap items-center gap-4", sensorTone)}
      >
        <span className="relative">
          <DeviceIcon
            imageUrl={props.iconSrc}
            FallbackIcon={props.FallbackIcon}
            status={props.iconStatus}
            size="lg"
          />
          <span
            aria-hidden="true"
            className={cn(
              "absolute -right-0.5 -bottom-0.5 size-3 rounded-full border-2 border-card",
              DOTS[status],
            )}
          />
        </span>
        <SelectedMetric metric={metric} motion={motion} rollKey={String(selected)} />
        <MetricTrend metricKey={metric.key} deviceId={device.id ?? ""} enabled={visible} />
      </div>
      <MetricStrip metrics={metrics} selected={selected} onSelect={select} className={sensorTone} />
      <OutputStrip view={view} />
      {/* biome-ignore lint/a11y: only keeps a press from reaching the card */}
      <footer
        onClick={(event) => event.stopPropagation()}
        className="-mx-1 -mb-2 flex flex-wrap cursor-default items-center justify-between gap-2 border-t pt-2 pl-1"
      >
        <ReadingAge view={view} motion={motion && visible} />
        <CardActions
          device={device}
          canOpenDashboard={props.canOpenDashboard}
          onDashboard={props.onDashboard}
          onRename={props.onRename}
          onDelete={props.onDelete}
          onAlerts={props.onAlerts}
        />
      </footer>
    </>
  )
})

type CardActionsProps = Pick<
  CardContentProps,
  "device" | "canOpenDashboard" | "onDashboard" | "onRename" | "onDelete" | "onAlerts"
>

/** Apart from the readings, which are drawn again every second. */
const CardActions = memo(function CardActions(props: CardActionsProps) {
  const { device } = props
  const { t } = useTranslation()
  return (
    <nav
      aria-label={`${device.name}: ${t("velkor_fan.general.device_actions")}`}
      className="ml-auto flex flex-wrap items-center text-muted-foreground"
    >
      <DeviceActionsMenu
        deviceId={device.id ?? ""}
        hasDashboard={props.canOpenDashboard}
        hasCriticalAlert={device.has_critical_alert === true}
        onDashboard={() => props.onDashboard(device)}
        onRename={() => props.onRename(device)}
        onDelete={props.onDelete && (() => props.onDelete?.(device))}
        onAlerts={props.onAlerts && (() => props.onAlerts?.(device))}
      />
      <DeviceScheduledActionsButton deviceId={device.id ?? ""} />
      <DeviceConnectionsButton deviceId={device.id ?? ""} deviceLabel={device.name} />
    </nav>
  )
})
