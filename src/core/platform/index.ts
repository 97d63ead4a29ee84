export { App } from "@capacitor/app"
export { Network } from "@capacitor/network"
export { useCoverApp, useIsAppCovered } from "./appCover"
export { BACK_EVENT, closeLayersOnBack, leaveField, useBackButton } from "./backButton"
export { type DesktopBridge, desktopVersion, getDesktopBridge } from "./desktopBridge"
export { downloadFile } from "./downloadFile"
export { giveFocusBack, useFocusBack } from "./focusBack"
export { otherWindows } from "./otherWindows"
export {
  getPlatformKind,
  hasNetwork,
  isIos,
  isNativeRuntime,
  noteNetwork,
  onPhoneResume,
  type PlatformKind,
  useLayoutMode,
} from "./platform"
export { saveInDocuments } from "./saveInDocuments"
export { followForeground, useAppForeground } from "./useAppForeground"
export { useMediaQuery } from "./useMediaQuery"
export { useOnlineStatus } from "./useOnlineStatus"
