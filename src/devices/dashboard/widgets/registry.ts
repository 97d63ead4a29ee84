import { type ComponentType, lazy } from "react"
import {
  CONTROLLER_TYPE,
  type DashboardComponent,
  type DashboardWidgetProps,
} from "../model/definition"

const StatCard = lazy(() => import("./StatCardWidget"))
const Trend = lazy(() => import("./TrendWidget"))

const WIDGET_REGISTRY = new Map<string, ComponentType<DashboardWidgetProps>>([
  ["stat_card", StatCard],
  ["card", StatCard],
  ["gauge", lazy(() => import("./GaugeWidget"))],
  ["trend", Trend],
  ["chart", Trend],
  [
    CONTROLLER_TYPE,
    lazy(async () => ({ default: (await import("@/controller/dashboard")).VelkorFan32A })),
  ],
])

export function resolveWidget(
  component: DashboardComponent,
): ComponentType<DashboardWidgetProps> | undefined {
  return WIDGET_REGISTRY.get(component.type || "stat_card")
}
