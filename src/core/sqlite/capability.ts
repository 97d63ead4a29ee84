/*
 * Decides whether local SQLite can be used, and gives a translation key as the reason when it
 * can't. The platform is found first, then its backend is probed, and both answers go into a
 * decision that reads nothing else.
 */
import { Capacitor } from "@capacitor/core"
import {
  type DesktopBridge,
  getDesktopBridge,
  getPlatformKind,
  type PlatformKind,
} from "@/core/platform"

export type SqliteCapability =
  | { ok: true }
  | { ok: false; reasonKey: "areas.unavailable_electron" | "areas.unavailable_no_plugin" }

export type DesktopSqliteBridge = NonNullable<DesktopBridge["sqlite"]>

export function getDesktopSqliteBridge(): DesktopSqliteBridge | null {
  return getDesktopBridge()?.sqlite ?? null
}

export function hasSqliteBackend(platform: PlatformKind): boolean {
  return platform === "desktop"
    ? getDesktopSqliteBridge() !== null
    : Capacitor.isPluginAvailable("CapacitorSQLite")
}

export function resolveSqliteCapability(
  platform: PlatformKind,
  available: boolean,
): SqliteCapability {
  // The web passes whatever the probe said: ("web", false) gives ok, while ("desktop", false)
  // gives areas.unavailable_electron.
  if (available || platform === "web") return { ok: true }
  return {
    ok: false,
    reasonKey:
      platform === "desktop" ? "areas.unavailable_electron" : "areas.unavailable_no_plugin",
  }
}

export function isLocalSqliteAvailable(): boolean {
  const platform = getPlatformKind()
  return resolveSqliteCapability(platform, hasSqliteBackend(platform)).ok
}
