export { ActivityView } from "./ActivityView"
export { useActivityFilters } from "./useActivityFilters"
