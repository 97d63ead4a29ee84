import type { AreasCounts } from "@/lancopy/desktopLink"

export interface BundledAreas {
  schemaVersion: number
  counts: AreasCounts
  /** In the order of the snapshot's rows; without a name, the phone no longer had the file. */
  backgrounds: { path: string; name: string | null }[]
}

export interface LanBundleDraft {
  createdAt: string
  app: string
  areas?: BundledAreas
}

/** What describes the files of a copy. Receivers rely on the order of the members. */
export function renderLanBundleManifest({ createdAt, app, areas }: LanBundleDraft): string {
  if (!areas) throw new Error("el borrador necesita al menos un dominio")
  return JSON.stringify({
    format: "caldrimo-lan-bundle",
    format_version: 1,
    created_at: createdAt,
    source: { app, platform: "android" },
    domains: { areas: buildAreasBundleEntry(areas) },
  })
}

function buildAreasBundleEntry({ schemaVersion, counts, backgrounds }: BundledAreas) {
  return {
    schema_version: schemaVersion,
    data: { role: "areas-data", file: "areas.json" },
    counts: {
      rooms: counts.rooms,
      room_devices: counts.room_devices,
      room_files: counts.room_files,
      aliases: counts.aliases,
      room_object_labels: counts.room_object_labels,
      room_label_counters: counts.room_label_counters,
      room_connections: counts.room_connections,
      room_my_list: counts.room_my_list,
    },
    files: backgrounds.map(({ path, name }) => ({
      path,
      kind: "background",
      role: "media",
      ...(name === null ? { missing: true } : { from: "cache", name }),
    })),
  }
}
