import type { ComponentType } from "react"
import { lazyPart } from "@/core/lazy"
import {
  CONTROLLER_TYPE,
  type DashboardComponent,
  type DashboardWidgetProps,
} from "../model/definition"

const StatCard = lazyPart(() => import("./StatCardWidget").then((m) => m.default))
const Trend = lazyPart(() => import("./TrendWidget").then((m) => m.default))

const WIDGET_REGISTRY = new Map<string, ComponentType<DashboardWidgetProps>>([
  ["stat_card", StatCard],
  ["card", StatCard],
  ["gauge", lazyPart(() => import("./GaugeWidget").then((m) => m.default))],
  ["trend", Trend],
  ["chart", Trend],
  [CONTROLLER_TYPE, lazyPart(() => import("@/controller/dashboard").then((m) => m.VelkorFan32A))],
])

export function resolveWidget(
  component: DashboardComponent,
): ComponentType<DashboardWidgetProps> | undefined {
  return WIDGET_REGISTRY.get(component.type || "stat_card")
}
