export {
  DEFAULT_OVERVIEW_HOLOGRAM_COLOR,
  DEFAULT_OVERVIEW_ROOM_STYLE,
  type HologramColor,
  isOverviewHologramColor,
  isOverviewRoomStyle,
  OVERVIEW_HOLOGRAM_COLORS,
  OVERVIEW_ROOM_STYLES,
  type OverviewRoomStyle,
  rgbCss,
} from "./model/roomLook"
