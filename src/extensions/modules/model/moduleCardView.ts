import {
  hasModuleUpdate,
  lacksUsableChannel,
  type ModuleCatalogEntry,
  type ModuleLifecycle,
} from "@/extensions/installer"

export type BusyKey = "downloading" | "verifying" | "activating" | "uninstalling"
export type ModuleAction = "install" | "update" | "open" | "retry"

export interface ModuleCardView {
  badge: "installed" | null
  action: ModuleAction | null
  busyKey: BusyKey | null
  progressPct: number | null
  error: boolean
  canUninstall: boolean
}

const BUSY: Partial<Record<ModuleLifecycle, BusyKey>> = {
  UNINSTALLING: "uninstalling",
  DOWNLOADING: "downloading",
  VERIFYING: "verifying",
  INSTALLED_INACTIVE: "activating",
  ACTIVATING: "activating",
}

/** What a module's card and sheet show and offer. */
export function moduleCardView(
  entry: ModuleCatalogEntry,
  lifecycle: ModuleLifecycle | undefined,
  progressPct: number | null,
): ModuleCardView {
  const idle: ModuleCardView = {
    badge: null,
    action: null,
    busyKey: null,
    progressPct: null,
    error: false,
    canUninstall:
      (entry.installed || lifecycle === "ACTIVE") &&
      (lifecycle === undefined || lifecycle === "ACTIVE" || lifecycle === "ERROR"),
  }
  if (lifecycle === "DOWNLOADING") {
    // One call of the installer covers both; the whole file being there tells them apart.
    return { ...idle, busyKey: progressPct === 100 ? "verifying" : "downloading", progressPct }
  }
  const busyKey = lifecycle && BUSY[lifecycle]
  if (busyKey) return { ...idle, busyKey }
  if (lifecycle === "ACTIVE") {
    // A release may have come since it was installed, and phones keep the app running for weeks.
    return { ...idle, badge: "installed", action: hasModuleUpdate(entry) ? "update" : "open" }
  }
  if (lifecycle === "ERROR") return { ...idle, action: "retry", error: true }
  return entry.installed
    ? { ...idle, badge: "installed", action: installedAction(entry) }
    : { ...idle, action: "install" }
}

function installedAction(entry: ModuleCatalogEntry): ModuleAction {
  if (lacksUsableChannel(entry)) return "retry"
  return hasModuleUpdate(entry) ? "update" : "open"
}
