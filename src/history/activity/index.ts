export { ActivityView } from "./ActivityView"
