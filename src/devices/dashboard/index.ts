export { DeviceDashboard } from "./DeviceDashboard"
export type { DashboardWidgetProps } from "./model/definition"
