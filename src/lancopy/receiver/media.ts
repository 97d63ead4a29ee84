/*
 * Writes the photos of a copy to their final paths before the copy is applied. It first compares
 * each path with what is stored there, then announces all of them to the shell, and only then
 * fetches and writes what is absent. The ledger is shared with the caller and grows with each
 * write, so a failure halfway still leaves a record of what to take back.
 */
import { type BackgroundFile, readIncomingFile } from "@/lancopy/bundle"
import {
  type LanClient,
  type LanMediaIntent,
  ReceiverError,
  throwIfLanCancelled,
} from "@/lancopy/desktopLink"
import type { MediaFiles } from "./mediaFiles"

/**
 * 4,500 photos, for example, are announced in calls of 2,000, 2,000 and 500.
 */
const INTENTS_AT_ONCE = 2000

/** Path to digest of every photo written for a copy that isn't applied yet: a discard takes them back. */
export type MediaLedger = Map<string, string>

interface MediaWork {
  lan: Pick<LanClient, "mediaIntents" | "readIncoming">
  files: MediaFiles
  ledger: MediaLedger
  signal?: AbortSignal
  onProgress: (done: number, total: number) => void
}

/** Announces every photo first, so that the shell can clean up after a crash at any later moment. */
export async function writeMedia(
  backgrounds: readonly BackgroundFile[],
  { lan, files, ledger, signal, onProgress }: MediaWork,
): Promise<void> {
  const intents: LanMediaIntent[] = []
  const toFetch = new Map<string, BackgroundFile[]>()
  for (const file of backgrounds) {
    throwIfLanCancelled(signal)
    const { path, sha256 } = file
    const found = await digestOf(files, path)
    // Thrown before anything is announced or written, so a conflict found here leaves nothing to
    // clean up.
    if (found !== null && found !== sha256) {
      throw new ReceiverError("PATH_CONFLICT", "una ruta de medios ya tiene otro contenido", {
        reason: "DIFFERENT_CONTENT",
      })
    }
    // A photo that the ledger knows with this digest was written by an earlier try for this copy,
    // so it doesn't count as preexisting.
    intents.push({ path, sha256, preexisting: found !== null && ledger.get(path) !== sha256 })
    // Photos with the same content are grouped under their digest and fetched from the phone just
    // once.
    if (found === null) toFetch.set(sha256, [...(toFetch.get(sha256) ?? []), file])
  }
  for (let start = 0; start < intents.length; start += INTENTS_AT_ONCE) {
    await lan.mediaIntents("areas", intents.slice(start, start + INTENTS_AT_ONCE))
  }

  let done = 0
  // Counts paths, not groups: one photo that goes to three paths adds three.
  const total = [...toFetch.values()].flat().length
  onProgress(done, total)
  for (const group of toFetch.values()) {
    throwIfLanCancelled(signal)
    const bytes = await readIncomingFile(lan, group[0]!, signal)
    for (const { path, sha256 } of group) {
      await writeNew(files, ledger, { path, sha256, bytes })
      done += 1
      onProgress(done, total)
    }
  }
}

async function writeNew(
  files: MediaFiles,
  ledger: MediaLedger,
  { path, sha256, bytes }: { path: string; sha256: string; bytes: Uint8Array<ArrayBuffer> },
): Promise<void> {
  // Looked at again because time has passed since the first check, and a file that appeared
  // meanwhile must not be overwritten.
  if ((await digestOf(files, path)) !== null) {
    throw new ReceiverError(
      "PATH_CONFLICT",
      "una ruta de medios apareció mientras se preparaba la copia",
      { reason: "APPEARED" },
    )
  }
  // Entered before the write, so that a discard also covers a file that was written only in part.
  ledger.set(path, sha256)
  try {
    await files.write(path, bytes)
  } catch (cause) {
    throw new ReceiverError("MEDIA_FAILED", "no se pudo escribir un fichero de medios", {
      reason: "WRITE",
      cause,
    })
  }
  // Reads the file back, so a write that ended without an error but stored other bytes is still
  // noticed.
  if ((await digestOf(files, path)) !== sha256) {
    throw new ReceiverError("HASH_MISMATCH", "un fichero escrito no tiene el sha256 declarado", {
      reason: "WRITTEN",
    })
  }
}

async function digestOf(files: MediaFiles, path: string): Promise<string | null> {
  try {
    return await files.sha256Of(path)
  } catch (cause) {
    throw new ReceiverError("MEDIA_FAILED", "no se pudo leer un fichero de medios", {
      reason: "READ",
      cause,
    })
  }
}
