export { App } from "@capacitor/app"
export { Network } from "@capacitor/network"
export { type DesktopBridge, type DesktopUpdate, getDesktopBridge } from "./desktopBridge"
export {
  getPlatformKind,
  isNativeRuntime,
  type LayoutMode,
  type PlatformKind,
  useLayoutMode,
} from "./platform"
export { useAppForeground } from "./useAppForeground"
export { useMediaQuery } from "./useMediaQuery"
export { type OnlineStatus, useOnlineStatus } from "./useOnlineStatus"
