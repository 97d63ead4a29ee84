import type { NodeProps } from "@xyflow/react"
import { memo } from "react"
import { formatPlanValue, telemetryNodeColor } from "@/areas/stage"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { TelemetryNodeType } from "../model/canvasNodes"
import { useCanvasTelemetryValue } from "../telemetry/CanvasTelemetry"

export const TelemetryNode = memo(function TelemetryNode({
  data,
  selected,
}: NodeProps<TelemetryNodeType>) {
  const { t } = useTranslation()
  const { deviceId, metricKey, deviceName, color } = data
  const { value, stale, offline, expired } = useCanvasTelemetryValue(deviceId, metricKey)
  const isDim = offline || stale
  return (
    <div
      data-testid={`telemetry-node-${deviceId}-${metricKey}`}
      title={
        isDim ? t("rooms.telemetry_stale_tooltip", "Última lectura desactualizada") : undefined
      }
      className={cn("plan-thing plan-reading", selected && "plan-chosen")}
    >
      <span style={{ color: isDim ? "var(--plan-alarm)" : telemetryNodeColor(color) }}>
        {formatPlanValue(expired ? undefined : value)}
      </span>
      {selected && deviceName && (
        <small data-testid="telemetry-node-device-name">{deviceName}</small>
      )}
    </div>
  )
})
