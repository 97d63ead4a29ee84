import { z } from "zod"
import { readableList, readableRecords } from "@/core/answers"

const text = z.string().catch("")
const figure = z.union([z.number(), z.string()]).catch("")

const release = z.object({
  channel: z.string().min(1),
  moduleSemver: text,
  estimatedSizeBytes: figure,
})

export type ModuleChannelRelease = z.infer<typeof release>

/** One downloadable module as the host's installer lists it. */
const entry = z
  .object({
    slug: z.string().min(1),
    displayName: text,
    description: text,
    icon: z.string().nullish().catch(null),
    installed: z.boolean().catch(false),
    /** Present but empty: the installed package has no usable channel. */
    installedChannel: z.string().nullish().catch(null),
    installedSemver: z.string().nullish().catch(null),
    channels: readableList(release).catch([]),
  })
  // What is installed can be opened and removed, whatever the list says of it.
  .refine(({ installed, displayName, channels }) => installed || displayName || channels.length > 0)
  .transform((module) => ({ ...module, displayName: module.displayName || module.slug }))

export type ModuleCatalogEntry = z.infer<typeof entry>

const catalog = z.object({ modules: z.unknown() })

/** An answer without a list is a failed read; an entry that can't be read is left out. */
export const readModules = (answer: unknown): ModuleCatalogEntry[] =>
  readableRecords(entry, catalog.parse(answer).modules)

const installProgress = z.object({
  moduleSlug: z.string(),
  requestId: z.string(),
  totalBytes: figure,
  downloadedBytes: figure,
})

export type InstallProgress = z.infer<typeof installProgress>

export const readProgress = (event: unknown): InstallProgress | null =>
  installProgress.safeParse(event).data ?? null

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
  const done = Number(downloadedBytes)
  if (!Number.isFinite(total) || total <= 0 || !(done >= 0)) return null
  return Math.min(100, Math.round((done / total) * 100))
}
