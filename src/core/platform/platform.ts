import { Capacitor } from "@capacitor/core"
import { getDesktopBridge } from "./desktopBridge"
import { useMediaQuery } from "./useMediaQuery"

export type PlatformKind = "native" | "desktop" | "web"
type LayoutMode = "mobile" | "desktop"

export function isNativeRuntime(): boolean {
  return Capacitor.isNativePlatform()
}

export function isIos(): boolean {
  return Capacitor.getPlatform() === "ios"
}

export function getPlatformKind(): PlatformKind {
  if (isNativeRuntime()) return "native"
  return getDesktopBridge()?.isDesktop === true ? "desktop" : "web"
}

export function useLayoutMode(): LayoutMode {
  const wide = useMediaQuery("(min-width: 1024px)")
  const kind = getPlatformKind()
  return kind === "desktop" || (kind === "web" && wide) ? "desktop" : "mobile"
}
