import { memo, useContext, useId } from "react"
import { canonicalDecorationId, decorationIconPath, findDecoration } from "@/areas/catalogue"
import { type DeviceRecord, deviceKey } from "@/core/deviceApi"
import { cn } from "@/core/ui"
import { resolveDeviceFallbackIcon, resolveDeviceImageUrl } from "@/devices/icon"
import { useTranslation } from "@/i18n"
import { useFreshnessClock, usePersistedTelemetryStore } from "@/live/views"
import type { Point2, RoomDecoration, RoomLayout } from "@/places/layout"
import { freshnessOf } from "./model/freshness"
import { DECORATION_SIZE, sortDecorationsByZ } from "./model/plan"
import { usedPartOfPlan } from "./model/planFrame"
import {
  formatPlanValue,
  IMAGE_DECORATION_ID,
  planUnit,
  readTelemetryReference,
  type TelemetryReference,
  telemetryFieldsOf,
  telemetryNodeColor,
} from "./model/telemetryDecoration"
import { currentPlanSize, planDeviceSize } from "./planSize"
import { PlanViewsContext } from "./planViews"
import { useDrawablePhoto } from "./useDrawablePhoto"
import "./plan.css"

interface RoomPlanPreviewProps {
  layout?: RoomLayout | null
  backgroundImage?: string | null
  /** The devices of the area. */
  devices: readonly DeviceRecord[]
  /** Something lies over the lower edge, such as the dots of a pager. */
  clearsLowerEdge?: boolean
  className?: string
}

/** The read-only picture of an area's plan: without a photo, of the part of it that is in use. */
export const RoomPlanPreview = memo(function RoomPlanPreview({
  layout,
  backgroundImage,
  devices,
  clearsLowerEdge = false,
  className,
}: RoomPlanPreviewProps) {
  const { t } = useTranslation()
  const { photo, onPhotoError } = useDrawablePhoto(backgroundImage)
  const floorId = `plan-floor-${useId().replace(/\W/g, "")}`
  const { width, height } = currentPlanSize()
  const placed = devices.flatMap((device) => {
    const { devices: places = {} } = layout ?? {}
    const id = device.device_id
    return Object.hasOwn(places, id) ? [{ device, at: places[id]! }] : []
  })
  const decorations = sortDecorationsByZ(layout?.decorations ?? [])
  const isEmpty = placed.length === 0 && decorations.length === 0
  const shown =
    !photo && !isEmpty
      ? usedPartOfPlan(
          decorations,
          placed.map(({ at }) => at),
          planDeviceSize(),
        )
      : { x: 0, y: 0, width, height }
  return (
    <div
      data-testid="room-plan-preview"
      className={cn("plan-floor relative overflow-hidden", className)}
    >
      {photo && <PlanPhoto src={photo} isFloor={!isEmpty} onError={onPhotoError} />}
      <svg
        aria-hidden
        viewBox={`${shown.x} ${shown.y} ${shown.width} ${shown.height}`}
        className={cn(
          "absolute inset-0 size-full",
          // Only without a photo: on one, things stand where the grower put them.
          clearsLowerEdge && !photo && "h-[calc(100%-2.25rem)] overflow-visible",
        )}
        preserveAspectRatio="xMidYMid meet"
      >
        {!photo && (
          <>
            <pattern id={floorId} width="64" height="64" patternUnits="userSpaceOnUse">
              <path d="M64 0H0V64" className="plan-tile" />
            </pattern>
            {/* Wider than the plan, so that a frame of another shape shows floor to its edges. */}
            <rect
              x={-4 * width}
              y={-4 * height}
              width={width * 9}
              height={height * 9}
              fill={`url(#${floorId})`}
            />
          </>
        )}
        {decorations.map((decoration) => (
          <PlanDecoration key={decoration.id} decoration={decoration} devices={devices} />
        ))}
        {placed.map(({ device, at }) => (
          <PlanDevice key={device.device_id} device={device} at={at} />
        ))}
      </svg>
      {isEmpty && !photo && (
        <p className="absolute inset-0 flex items-center justify-center text-sm text-muted-foreground">
          {t("rooms.preview_empty", "Nothing here yet")}
        </p>
      )}
    </div>
  )
})

interface PlanPhotoProps {
  src: string
  /** Things stand on it, and must stand where the grower put them on the photo. */
  isFloor: boolean
  onError: () => void
}

function PlanPhoto({ src, isFloor, onError }: PlanPhotoProps) {
  const { width, height } = currentPlanSize()
  const photo = (
    <img
      src={src}
      alt=""
      decoding="async"
      onError={onError}
      className="size-full object-cover opacity-90"
    />
  )
  if (!isFloor) return <div className="absolute inset-0">{photo}</div>
  return (
    <div className="absolute inset-0 flex items-center justify-center [container-type:size]">
      {/* A frame of another shape than the plan is filled by the photo itself, blurred. */}
      <img
        src={src}
        alt=""
        decoding="async"
        className="absolute size-full scale-110 object-cover blur-xl brightness-50"
      />
      <div
        className="relative"
        style={{
          aspectRatio: `${width} / ${height}`,
          width: `min(100cqw, ${(100 * width) / height}cqh)`,
        }}
      >
        {photo}
        <div className="absolute inset-0 bg-black/45" />
      </div>
    </div>
  )
}

function PlanDecoration({
  decoration,
  devices,
}: {
  decoration: RoomDecoration
  devices: readonly DeviceRecord[]
}) {
  const { catalogItemId, x, y, scale, rotation, opacity, imageUrl } = decoration
  const telemetry = readTelemetryReference(catalogItemId)
  if (telemetry) {
    return <PlanValue at={decoration} reference={telemetry} color={imageUrl} devices={devices} />
  }
  const item = findDecoration(canonicalDecorationId(catalogItemId))
  const picture =
    catalogItemId === IMAGE_DECORATION_ID ? imageUrl : item && decorationIconPath(item.id)
  if (!picture) return null
  const half = DECORATION_SIZE / 2
  return (
    <image
      href={picture}
      x={-half}
      y={-half}
      width={DECORATION_SIZE}
      height={DECORATION_SIZE}
      opacity={opacity}
      transform={`translate(${x + half} ${y + half}) rotate(${rotation}) scale(${scale})`}
    />
  )
}

function PlanDevice({ device, at }: { device: DeviceRecord; at: Point2 }) {
  const size = planDeviceSize()
  const picture = resolveDeviceImageUrl(device.dashboard_id)
  const Fallback = resolveDeviceFallbackIcon(device)
  const view = useContext(PlanViewsContext).get(deviceKey(device))
  const status = view?.lastAt ? (view.detected ? "online" : "offline") : device.status
  const online = status === "online"
  const tone = online ? "text-leaf" : status === "unknown" ? "text-muted-foreground" : "text-danger"
  return (
    <g transform={`translate(${at.x} ${at.y})`} className={tone}>
      {picture ? (
        <image href={picture} width={size} height={size} opacity={online ? 1 : 0.7} />
      ) : (
        <>
          <rect
            width={size}
            height={size}
            rx={18}
            className="fill-card stroke-current"
            strokeWidth={3}
          />
          <Fallback x={size / 4} y={size / 4} width={size / 2} height={size / 2} />
        </>
      )}
      <circle cx={size - 8} cy={8} r={9} className="fill-current stroke-card" strokeWidth={4} />
    </g>
  )
}

interface PlanValueProps {
  at: Point2
  reference: TelemetryReference
  color: string | undefined
  devices: readonly DeviceRecord[]
}

function PlanValue({ at, reference, color, devices }: PlanValueProps) {
  const { deviceRef, metricKey } = reference
  const device = devices.find(({ id, device_id }) => id === deviceRef || device_id === deviceRef)
  const { value, isOld } = usePlanReading(device && deviceKey(device), metricKey)
  return (
    <text
      x={at.x}
      y={at.y + 32}
      fill={telemetryNodeColor(isOld ? "red" : color)}
      className="plan-value"
      style={color === "black" && !isOld ? { stroke: "rgb(255 255 255 / 0.7)" } : undefined}
    >
      {formatPlanValue(value)}
      {value != null && (
        <tspan dx={4} fontSize={20} strokeWidth={4}>
          {planUnit(metricKey)}
        </tspan>
      )}
    </text>
  )
}

/** A device that has left the area has none. */
function usePlanReading(key: string | undefined, metricKey: string) {
  const fields = telemetryFieldsOf(metricKey)
  const view = useContext(PlanViewsContext).get(key ?? "")
  const stored = usePersistedTelemetryStore(({ byKey }) =>
    fields.map((field) => byKey[`${key}::${field}`]).find((entry) => entry?.value != null),
  )
  const now = useFreshnessClock()
  const values: Readonly<Record<string, unknown>> = view?.values ?? {}
  const current = fields.map((field) => values[field]).find((reading) => reading != null)
  if (view && current != null) {
    return { value: current, isOld: !(view.detected && view.sensorsFresh) }
  }
  if (!key || !stored) return { value: undefined, isOld: false }
  const { stale, expired } = freshnessOf(stored.ts, now)
  return { value: expired ? undefined : stored.value, isOld: stale }
}
