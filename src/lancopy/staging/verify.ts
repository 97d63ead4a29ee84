/*
 * Runs three SQLite checks in turn and throws at the first that fails, so resolving means that all
 * passed.
 */
import type { SqlExecutor } from "@/core/sqlite"
import { StagingVerifyError } from "./errors"

export async function verifyStagingDatabase(exec: SqlExecutor): Promise<void> {
  // A sound database answers with the single row "ok", a damaged one with its problems.
  const found = (await exec.all("PRAGMA integrity_check")).map((row) => Object.values(row)[0])
  if (found.length !== 1 || found[0] !== "ok") {
    throw new StagingVerifyError("INTEGRITY", found.slice(0, 3).join("; "))
  }
  const orphans = await exec.all("PRAGMA foreign_key_check")
  if (orphans.length > 0) {
    throw new StagingVerifyError("FOREIGN_KEYS", `${orphans.length} filas sin su fila padre`)
  }
  const [journal] = await exec.all("PRAGMA journal_mode")
  const mode = String(journal?.journal_mode)
  if (mode.toLowerCase() !== "wal") throw new StagingVerifyError("JOURNAL_MODE", mode)
}
