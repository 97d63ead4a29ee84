import { BUILD_CONFIG } from "./buildConfig"

interface EndToEndWindow {
  __e2e?: unknown
  __APP_E2E_SHELL__?: unknown
  __e2eLogs?: unknown
}

export function isEndToEndMode(mode: string = BUILD_CONFIG.MODE): boolean {
  if (typeof window === "undefined") return false
  const host = window as EndToEndWindow
  if (host.__e2e === true || host.__APP_E2E_SHELL__ === true) return true
  // A mere link must not be able to replace a shipped app's failures by demo data.
  return mode !== "production" && new URLSearchParams(window.location.search).get("e2e") === "1"
}

export function e2eBreadcrumb(location: string, message: string, data?: unknown): void {
  if (typeof window === "undefined") return
  const host = window as EndToEndWindow
  if (host.__e2e !== true || !Array.isArray(host.__e2eLogs)) return
  host.__e2eLogs.push({ t: Date.now(), location, message, data })
}
