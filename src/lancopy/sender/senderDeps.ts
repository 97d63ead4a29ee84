/*
 * Gathers what a copy needs: the native plugin, the session's files, versions, a clock and guarded
 * access to the areas. The user's id is fixed when `realSenderDeps` runs and compared again at
 * each `withAreas`, so the result serves one user only.
 */
import { getEffectiveVersion } from "@/core/liveUpdate"
import { useAuthStore } from "@/core/session"
import { AREAS_SCHEMA_VERSION } from "@/places/database"
import { type AreasRepositories, getAreasRepositories, useAreasStatusStore } from "@/places/runtime"
import { RedIvav, type RedIvavPlugin } from "./redIvav"
import { logSenderWarning, SenderError } from "./senderError"
import { type SessionFiles, sessionFiles } from "./sessionFiles"

export interface LanSenderDeps {
  native: RedIvavPlugin
  files: SessionFiles
  versions: { app: string; areasSchema: number }
  /** Null while the areas can't be read. */
  areasUserId: string | null
  withAreas<T>(work: (areas: AreasRepositories) => Promise<T>): Promise<T>
  now(): string
}

export async function realSenderDeps(): Promise<LanSenderDeps> {
  const isOpen = useAreasStatusStore.getState().status.kind === "open"
  // A closed store gives false and a missing user undefined; both become null, and the flow then
  // ends with NOTHING_TO_SEND before it scans.
  const areasUserId = (isOpen && useAuthStore.getState().user?.id) || null
  return {
    native: RedIvav,
    files: sessionFiles,
    versions: { app: await readAppVersion(), areasSchema: AREAS_SCHEMA_VERSION },
    areasUserId,
    async withAreas(work) {
      // The user is read after this await, so a change during it is noticed too.
      const areas = await getAreasRepositories()
      // The desktop agreed to the areas of the user who paired, and to nobody else's.
      const isSameUser = useAuthStore.getState().user?.id === areasUserId
      if (!areas || !isSameUser) throw new SenderError("UNEXPECTED")
      return work(areas)
    },
    now: () => new Date().toISOString(),
  }
}

async function readAppVersion(): Promise<string> {
  try {
    return cleanVersion(await getEffectiveVersion())
  } catch (error) {
    logSenderWarning("no se pudo leer la versión de la app", error)
    return cleanVersion("")
  }
}

/**
 * "1.4.0+7 beta" becomes "1.4.0_7_beta". The text is cut at 32 characters, and an empty one
 * becomes "unknown".
 */
function cleanVersion(version: string): string {
  return version.replace(/[^0-9A-Za-z._-]/g, "_").slice(0, 32) || "unknown"
}
