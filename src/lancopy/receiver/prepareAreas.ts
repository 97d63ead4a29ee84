import { checkBackgroundManifest } from "@/lancopy/bundle"
import {
  type LanClient,
  type LanIncomingDomain,
  LanRequestError,
  ReceiverError,
  throwIfLanCancelled,
} from "@/lancopy/desktopLink"
import {
  checkStagingCounts,
  findLostLabels,
  type LostLabel,
  type MergeMode,
  planMerge,
  writeStagingRows,
} from "@/lancopy/merge"
import {
  areasStagingName,
  type StagingDatabase,
  StagingError,
  StagingVerifyError,
  verifyStagingDatabase,
} from "@/lancopy/staging"
import { type AreasRows, type AreasSnapshot, SnapshotError } from "@/places/database"
import type { AreasAccess } from "./areasAccess"
import { type MediaLedger, writeMedia } from "./media"
import type { MediaFiles } from "./mediaFiles"

export type PrepareProgress =
  | { step: "reading" | "staging" | "verifying"; domain: "areas" }
  | { step: "media"; domain: "areas"; done: number; total: number }

export interface PrepareOptions {
  mode?: MergeMode
  signal?: AbortSignal
  onProgress?: (progress: PrepareProgress) => void
}

export interface PreparedDomain {
  domain: "areas"
  /** In bytes, of the database that waits to be swapped in. */
  size: number
  lostLabels: LostLabel[]
}

export interface ReceiverParts {
  lan: LanClient
  areas: AreasAccess
  files: MediaFiles
  openStaging: (name: string) => Promise<StagingDatabase>
}

export async function prepareAreas(
  { lan, areas, files, openStaging }: ReceiverParts,
  incoming: LanIncomingDomain,
  { userId, copy, ledger }: { userId: string; copy: AreasSnapshot; ledger: MediaLedger },
  { mode = "replace", signal, onProgress = () => {} }: PrepareOptions,
): Promise<PreparedDomain> {
  const domain = "areas"
  const backgrounds = checkBackgroundManifest(copy, incoming.files)
  throwIfLanCancelled(signal)
  const desktop = await readDesktopRows(areas)
  const plan = planMerge(copy, desktop, mode)
  throwIfLanCancelled(signal)

  const { staging: name } = await lan.prepareStaging(domain)
  if (name !== areasStagingName(userId)) {
    throw new ReceiverError("STAGING_NAME", "«main» eligió otra base de staging para esta cuenta")
  }
  const staging = await openStaging(name).catch((error) => {
    throw toReceiverError(error)
  })
  await finishing(staging, async () => {
    onProgress({ step: "staging", domain })
    await writeStagingRows(staging, copy, { backgrounds: backgrounds.paths, plan })
    await writeMedia(backgrounds.files, {
      lan,
      files,
      ledger,
      signal,
      onProgress: (done, total) => onProgress({ step: "media", domain, done, total }),
    })
    onProgress({ step: "verifying", domain })
    await verifyStagingDatabase(staging.exec)
    await checkStagingCounts(staging.exec, incoming.counts, backgrounds.missing.length, plan)
  })
  throwIfLanCancelled(signal)

  const lostLabels = findLostLabels(copy, desktop.room_object_labels)
  const { size } = await lan.stagingReady(domain, mode === "add" ? mode : undefined)
  return { domain, size, lostLabels }
}

async function readDesktopRows(areas: AreasAccess): Promise<AreasRows> {
  let rows: AreasRows | null
  try {
    rows = await areas.readRows()
  } catch (cause) {
    if (!(cause instanceof SnapshotError)) throw cause
    throw new ReceiverError("STAGING_FAILED", "no se pudo leer lo que hay en Áreas", {
      reason: cause.code,
      cause,
    })
  }
  if (rows) return rows
  throw new ReceiverError(
    "STAGING_FAILED",
    "Áreas no está abierta: no se sabe qué conservar ni qué números ya se dieron",
    { reason: "AREAS_NOT_OPEN" },
  )
}

async function finishing(staging: StagingDatabase, work: () => Promise<void>): Promise<void> {
  try {
    await work()
    await staging.finish()
  } catch (error) {
    // The first failure is the one to tell; the shell drops the database anyway.
    await staging.abort().catch(() => undefined)
    throw toReceiverError(error)
  }
}

function toReceiverError(error: unknown): unknown {
  if (error instanceof ReceiverError || error instanceof LanRequestError) return error
  if (error instanceof SnapshotError) {
    return new ReceiverError("BAD_BUNDLE", "las filas de Áreas no se pudieron cargar", {
      reason: error.code,
      cause: error,
    })
  }
  if (error instanceof StagingError || error instanceof StagingVerifyError) {
    return new ReceiverError("STAGING_FAILED", "la base de staging falló", {
      reason: error.code,
      cause: error,
    })
  }
  return error
}
