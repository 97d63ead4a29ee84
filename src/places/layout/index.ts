export {
  createEmptyLayout,
  layoutObjectIds,
  normalizeRoomLayout,
  readStoredLayout,
  toStoredLayout,
} from "./model/normalize"
export {
  BINDABLE_OUTPUTS,
  type BindableOutput,
  normalizeOutputBinding,
  type OutputBinding,
} from "./model/outputBinding"
export {
  type AirRole,
  DEFAULT_ROOM_DIMENSIONS,
  type Point2,
  type Point3,
  type RoomCable,
  type RoomDecoration,
  type RoomDimensions,
  type RoomLayout,
  type RoomObject,
  type StoredRoomLayout,
} from "./model/roomLayout"
