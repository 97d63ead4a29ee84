export { AreaBoard } from "./AreaBoard"
export { AssignDevicesPanel } from "./AssignDevicesPanel"
export { PlanTile } from "./PlanTile"
