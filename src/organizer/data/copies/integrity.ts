/*
 * Runs SQLite's checks of the database structure and of its foreign keys, and reports `ok` only
 * when neither finds a problem.
 */
import type { SqlTransaction } from "@/core/sqlite"

export async function checkDatabaseIntegrity(
  db: Pick<SqlTransaction, "all">,
): Promise<{ ok: boolean; problems: string[] }> {
  // A sound database answers with the single row "ok".
  const damaged = (await db.all("PRAGMA integrity_check"))
    .map((row) => Object.values(row)[0])
    .filter((answer) => answer !== "ok")
    .map((answer) => `integrity_check: ${answer}`)
  const orphans = (await db.all("PRAGMA foreign_key_check")).map(
    ({ table, parent }) => `foreign_key_check: ${table} -> ${parent}`,
  )
  const problems = [...damaged, ...orphans]
  return { ok: problems.length === 0, problems }
}
