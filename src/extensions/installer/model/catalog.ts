export interface ModuleChannelRelease {
  channel: string
  moduleSemver: string
  estimatedSizeBytes: number | string
}

/** One downloadable module as the host's installer lists it. */
export interface ModuleCatalogEntry {
  slug: string
  displayName: string
  description: string
  icon?: string | null
  installed: boolean
  /** Present but empty: the installed package has no usable channel. */
  installedChannel?: string | null
  installedSemver?: string | null
  channels: ModuleChannelRelease[]
}

export interface InstallProgress {
  moduleSlug: string
  requestId: string
  totalBytes: number | string
  downloadedBytes: number | string
}

export function preferredChannel(entry: ModuleCatalogEntry): ModuleChannelRelease | null {
  return entry.channels.find(({ channel }) => channel === "stable") ?? entry.channels[0] ?? null
}

export const lacksUsableChannel = (entry: ModuleCatalogEntry) =>
  entry.installed && entry.installedChannel === ""

/** An installed module stays on its channel; any other gets the preferred one. */
export function installTargetChannel(
  entry: ModuleCatalogEntry,
): Pick<ModuleChannelRelease, "channel"> | null {
  return entry.installed && entry.installedChannel
    ? { channel: entry.installedChannel }
    : preferredChannel(entry)
}

export function hasModuleUpdate(entry: ModuleCatalogEntry): boolean {
  if (!entry.installed || !entry.installedChannel) return false
  const release = entry.channels.find(({ channel }) => channel === entry.installedChannel)
  return release !== undefined && entry.installedSemver !== release.moduleSemver
}

/** Null while the download's size isn't known. */
export function progressPercent({ totalBytes, downloadedBytes }: InstallProgress): number | null {
  const total = Number(totalBytes)
  if (!Number.isFinite(total) || total <= 0) return null
  return Math.min(100, Math.round((Number(downloadedBytes) / total) * 100))
}
