/*
 * Decides what lies over the editor while its readings arrive: a full cover, nothing, or a small
 * notice that data may be out of date. It joins two sources, the snapshot fetched for the devices
 * and the live values in the telemetry context, and lets `useCanvasReadiness` turn them into one
 * state.
 */
import { useContext } from "react"
import type { DeviceRecord } from "@/core/deviceApi"
import { useTranslation } from "@/i18n"
import { CanvasLoadingScreen } from "./CanvasLoadingScreen"
import { CanvasTelemetryContext } from "./telemetry/CanvasTelemetry"
import { useCanvasSnapshot } from "./telemetry/useCanvasSnapshot"
import { useCanvasReadiness } from "./useCanvasReadiness"

interface LoadingGateProps {
  name: string
  devices: readonly DeviceRecord[]
}

/** Covers the editor until there is something true to show, but never for long. */
export function LoadingGate({ name, devices }: LoadingGateProps) {
  const { t } = useTranslation()
  const { map, isOnlineStable } = useContext(CanvasTelemetryContext)
  const { status, data } = useCanvasSnapshot(devices)
  // Without devices there is nothing to wait for, so this is true at once. Otherwise one snapshot
  // entry or one live value is enough. A device that is in the map with no values doesn't count:
  // `{ a: {} }` with an empty snapshot still gives false.
  const hasTelemetry =
    devices.length === 0 ||
    Object.keys(data).length > 0 ||
    Object.values(map).some((values) => Object.keys(values).length > 0)
  const readiness = useCanvasReadiness(status, hasTelemetry, isOnlineStable)
  // The canvas is a sibling in `RoomCanvas`, not a child, so it mounts and lays itself out beneath
  // the cover.
  if (readiness === "loading") return <CanvasLoadingScreen name={name} />
  if (readiness === "ready") return null
  return (
    <p
      role="status"
      data-testid="canvas-loading-timeout-banner"
      className="pointer-events-none absolute inset-x-0 bottom-10 z-10 mx-auto w-fit rounded-full border bg-card px-4 py-2 text-sm"
    >
      {t("rooms.canvas_loading_partial", "Algunos datos pueden estar desactualizados.")}
    </p>
  )
}
