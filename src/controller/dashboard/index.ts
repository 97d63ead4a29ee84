export type { DashboardTabId } from "./model/tabs"
export { VelkorFan32A } from "./VelkorFan32A"
