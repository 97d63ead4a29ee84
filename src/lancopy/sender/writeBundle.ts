/*
 * Exports the areas into the session's folder and describes them in a manifest.
 * `exportAreasForBundle` gives the snapshot export a `copy` callback for the backgrounds, writes
 * `areas.json` and returns the figures that `writeLanBundle` puts in the manifest. File failures
 * pass through `stored` and become STORAGE_FAILED.
 */
import { type BundledAreas, renderLanBundleManifest } from "@/lancopy/bundle"
import type { LanDomain } from "@/lancopy/desktopLink"
import { type SnapshotBackground, SnapshotError, snapshotCounts } from "@/places/database"
import type { LanSenderDeps } from "./senderDeps"
import { logSenderWarning, SenderError } from "./senderError"

/** Why the areas' own export may refuse, and the warning that the result carries then. */
const REFUSALS: Record<string, string> = {
  UNSUPPORTED_KIND: "AREAS_UNSUPPORTED_KIND",
  LEGACY_IDS: "AREAS_LEGACY_IDS",
}

type WritingDeps = Pick<LanSenderDeps, "files" | "versions" | "withAreas" | "now">

/** Writes a copy into its session's folder, the manifest last; answers what it holds. */
export async function writeLanBundle(
  deps: WritingDeps,
  session: string,
  checkCancelled: () => void,
  warnings: string[],
): Promise<LanDomain[]> {
  const createdAt = deps.now()
  let areas: BundledAreas
  try {
    areas = await exportAreasForBundle(deps, session, checkCancelled)
  } catch (error) {
    // LEGACY_IDS pushes AREAS_LEGACY_IDS and ends as NOTHING_TO_SEND with the original code under
    // `skipped.areas`. A code outside the table, such as SNAPSHOT_TIMEOUT, goes on unchanged to
    // the flow.
    const warning = error instanceof SnapshotError && REFUSALS[error.code]
    if (!warning) throw error
    warnings.push(warning)
    throw new SenderError("NOTHING_TO_SEND", { skipped: { areas: error.code } })
  }
  const manifest = renderLanBundleManifest({ createdAt, app: deps.versions.app, areas })
  await stored(deps.files.writeText(session, "draft.json", manifest))
  return ["areas"]
}

async function exportAreasForBundle(
  { files, withAreas }: WritingDeps,
  session: string,
  checkCancelled: () => void,
): Promise<BundledAreas> {
  const copies: Promise<boolean>[] = []
  const copy = (path: string, name: string) => {
    const copying = stored(files.copyFromApp(session, path, name))
    // Kept as well as returned, because the export may stop waiting for a copy that is still
    // running.
    copies.push(copying)
    return copying
  }
  try {
    const { snapshot, backgrounds } = await withAreas((areas) => areas.exportSnapshot({ copy }))
    // The user may have cancelled during the export, and then `areas.json` isn't written.
    checkCancelled()
    await stored(files.writeText(session, "areas.json", JSON.stringify(snapshot)))
    return {
      schemaVersion: snapshot.schema_version,
      counts: snapshotCounts(snapshot),
      backgrounds: backgrounds.map(({ path, name }: SnapshotBackground) => ({ path, name })),
    }
  } finally {
    // An export that ran out of time leaves a copy behind, which would outlive the folder's removal.
    await Promise.allSettled(copies)
  }
}

async function stored<T>(work: Promise<T>): Promise<T> {
  try {
    return await work
  } catch (error) {
    // The cause is logged here because the error thrown next no longer carries it.
    logSenderWarning("no se pudo escribir o copiar en la caché de la sesión", error)
    throw new SenderError("STORAGE_FAILED")
  }
}
