export {
  canonicalDecorationId,
  DECORATION_CATEGORIES,
  decorationIconPath,
  findDecoration,
} from "./model/decorations"
export {
  ROOM_STATUS_BORDER,
  type RoomStatusChip,
  roomAggregateStatus,
  roomStatusChips,
} from "./model/roomStatus"
