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

let lostAt = 0
let reachedAt = 0
if (typeof window !== "undefined") {
  window.addEventListener("offline", () => {
    lostAt = Date.now()
  })
}

/** For each answer from the network: some VPNs make the browser say for good that there is none. */
export function noteNetwork(askedAt: number): void {
  if (!navigator.onLine) reachedAt = askedAt
}

/** False only when it is certain that there is no network. */
export function hasNetwork(): boolean {
  return typeof navigator === "undefined" || navigator.onLine !== false || reachedAt > lostAt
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
