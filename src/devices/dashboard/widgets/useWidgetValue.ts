import { useDashboardTelemetryStore, useShallowSelector } from "@/live/telemetry"
import type { DashboardComponent } from "../model/definition"

/** What the store holds under the widget's key, null included; before that, the written fallback. */
export function useWidgetValue(definition: DashboardComponent, fallback: unknown): unknown {
  const key = definition.binding ?? definition.data_key
  const { known, value } = useDashboardTelemetryStore(
    useShallowSelector(({ telemetry }) => {
      const own = key !== undefined && Object.hasOwn(telemetry, key)
      return { known: own, value: own && (telemetry as Record<string, unknown>)[key] }
    }),
  )
  return known ? value : fallback
}
