import { App } from "@capacitor/app"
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

/** False only when it is certain that there is no network. */
export function hasNetwork(): boolean {
  return typeof navigator === "undefined" || navigator.onLine !== false
}

/** Calls whenever the phone's app comes back to the front; gives what ends it. */
export function onPhoneResume(listener: () => void): () => void {
  if (!isNativeRuntime()) return () => undefined
  const listening = App.addListener("resume", listener)
  return () => void listening.then((handle) => handle.remove())
}

export function useLayoutMode(): LayoutMode {
  const wide = useMediaQuery("(min-width: 1024px)")
  const kind = getPlatformKind()
  return kind === "desktop" || (kind === "web" && wide) ? "desktop" : "mobile"
}
