export type { DashboardTabId } from "./model/tabs"
export { default, VelkorFan32A } from "./VelkorFan32A"
