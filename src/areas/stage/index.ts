export { AreaIconGlyph } from "./AreaIconGlyph"
export { type Freshness, freshnessOf } from "./model/freshness"
export {
  DECORATION_SIZE,
  MIN_DECORATION_SCALE,
  type PlanSize,
  SAFE_AREA_BOTTOM,
  SAFE_AREA_LEFT,
  SAFE_AREA_RIGHT,
  SAFE_AREA_TOP,
  sortDecorationsByZ,
} from "./model/plan"
export { decorationBox, type Frame } from "./model/planFrame"
export {
  type MetaRefusal,
  type RoomSceneMeta,
  validateRoomSceneMeta,
} from "./model/roomSceneMeta"
export {
  formatPlanValue,
  IMAGE_DECORATION_ID,
  readTelemetryReference,
  TELEMETRY_DECORATION_PREFIX,
  type TelemetryReference,
  telemetryFieldsOf,
  telemetryNodeColor,
} from "./model/telemetryDecoration"
export { currentPlanSize, planDeviceSize } from "./planSize"
export { PlanViewsContext } from "./planViews"
export { RoomPlanPreview } from "./RoomPlanPreview"
export { SimpleRoomTile } from "./SimpleRoomTile"
export { StageRoom, type StageRoomProps } from "./StageRoom"
export { useDrawablePhoto } from "./useDrawablePhoto"
