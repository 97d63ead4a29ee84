import { useEffect, useState } from "react"
import { logger } from "@/core/log"
import { isLocalSqliteAvailable, runMigrations, type SqlExecutor } from "@/core/sqlite"
import { cropDatabase, openCropSqliteDeps } from "./cropDatabase"
import { cropMediaStore } from "./cropMediaStore"

/** What the crop module works with. */
export interface CropRuntime {
  db: SqlExecutor
  media: typeof cropMediaStore
  migrate: typeof runMigrations
}

export type CropRuntimeState =
  { state: "loading" | "error"; runtime: null } | { state: "ready"; runtime: CropRuntime | null }

async function openCropDatabase(): Promise<SqlExecutor> {
  if (!isLocalSqliteAvailable()) throw new Error("SQLite local no disponible en esta plataforma")
  return cropDatabase.acquire(await openCropSqliteDeps())
}

/**
 * Keeps the crop module's database open for as long as the caller is shown. `inUse` tells when the
 * module has let go of it: what it writes while it closes must still arrive.
 */
export function useCropRuntime(enabled: boolean, inUse: () => Promise<unknown>): CropRuntimeState {
  const [opened, setOpened] = useState<CropRuntimeState>({ state: "loading", runtime: null })

  // biome-ignore lint/correctness/useExhaustiveDependencies: `inUse` is asked when the caller goes.
  useEffect(() => {
    if (!enabled) return
    let shown = true
    setOpened({ state: "loading", runtime: null })
    const opening = openCropDatabase().then(
      (db) => {
        const runtime = { db, media: cropMediaStore, migrate: runMigrations }
        if (shown) setOpened({ state: "ready", runtime })
        return true
      },
      (error) => {
        logger.warn("[ombricrop-local] apertura fallida", error)
        if (shown) setOpened({ state: "error", runtime: null })
        return false
      },
    )
    return () => {
      shown = false
      void opening.then(async (isOpen) => {
        if (!isOpen) return
        await inUse()
        await cropDatabase.release()
      })
    }
  }, [enabled])

  return enabled ? opened : { state: "ready", runtime: null }
}
