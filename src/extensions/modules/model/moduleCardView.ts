/*
 * Turns a catalogue entry and the store's operation on it, if there is one, into what the card and
 * sheet display. A busy operation is looked at first, then an error, and only then what the
 * catalogue says is installed.
 */
import {
  hasModuleUpdate,
  lacksUsableChannel,
  type ModuleCatalogEntry,
  type ModuleLifecycle,
  preferredChannel,
} from "@/extensions/installer"

export type BusyKey = "downloading" | "verifying" | "activating" | "uninstalling"
export type ModuleAction = "install" | "update" | "open" | "retry"

export interface ModuleCardView {
  badge: "installed" | null
  action: ModuleAction | null
  busyKey: BusyKey | null
  progressPct: number | null
  error: boolean
  /** After a failed update, beside the action: what is installed still works. */
  canStillOpen: boolean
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
  operation?: { lifecycle: ModuleLifecycle; progressPct: number | null },
): ModuleCardView {
  const idle: ModuleCardView = {
    badge: null,
    action: null,
    busyKey: null,
    progressPct: null,
    error: false,
    canStillOpen: false,
    canUninstall: false,
  }
  if (operation?.lifecycle === "DOWNLOADING") {
    // One call of the installer covers both; the whole file being there tells them apart.
    const { progressPct } = operation
    // At 99 this reads as downloading, at 100 as verifying; null, an unknown size, stays
    // downloading.
    return { ...idle, busyKey: progressPct === 100 ? "verifying" : "downloading", progressPct }
  }
  const busyKey = operation && BUSY[operation.lifecycle]
  if (busyKey) return { ...idle, busyKey }
  // Set only past the busy returns, so removal isn't offered while an operation runs.
  const atRest = { ...idle, canUninstall: entry.installed }
  if (operation?.lifecycle === "ERROR") {
    const canStillOpen = entry.installed && !lacksUsableChannel(entry)
    return { ...atRest, action: "retry", error: true, canStillOpen }
  }
  // ACTIVE lands here too, as after a failed removal, so the module keeps its badge. With no
  // channel to install from, the action is null.
  return entry.installed
    ? { ...atRest, badge: "installed", action: installedAction(entry) }
    : { ...atRest, action: preferredChannel(entry) && "install" }
}

function installedAction(entry: ModuleCatalogEntry): ModuleAction {
  // Checked before updates: without a usable channel neither opening nor updating is offered.
  if (lacksUsableChannel(entry)) return "retry"
  return hasModuleUpdate(entry) ? "update" : "open"
}
