export {
  canonicalDecorationId,
  DECORATION_CATEGORIES,
  DECORATION_ITEMS,
  type DecorationCategory,
  type DecorationItem,
  decorationIconPath,
  findDecoration,
  LEGACY_DECORATION_IDS,
} from "./model/decorations"
export {
  ROOM_STATUS_BORDER,
  ROOM_STATUS_ORDER,
  type RoomAggregateStatus,
  type RoomStatusChip,
  roomAggregateStatus,
  roomStatusChips,
  type StatusDevice,
} from "./model/roomStatus"
