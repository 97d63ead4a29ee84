/*
 * Brings a database up to the newest known schema version and returns that version. The list is
 * checked before the database is touched, then versions above the stored one run in order.
 */
import type { Migration, SqlExecutor } from "./types"

export class SchemaTooNewError extends Error {
  readonly found: number
  readonly supported: number

  constructor(found: number, supported: number) {
    super(`esquema local v${found} > soportado v${supported}`)
    this.name = "SchemaTooNewError"
    this.found = found
    this.supported = supported
  }
}

function newestVersion(migrations: readonly Migration[]): number {
  // Starting from 0 makes 1 the lowest version allowed. Gaps are fine: 1, 2, 5 gives 5, while 1, 1
  // throws.
  let last = 0
  for (const { version } of migrations) {
    if (!Number.isInteger(version) || version <= last) {
      throw new Error("migraciones fuera de orden o con versión duplicada")
    }
    last = version
  }
  return last
}

async function storedVersion(db: Pick<SqlExecutor, "all">): Promise<number> {
  const [row] = await db.all<{ v: number | null }>("SELECT MAX(version) v FROM schema_migrations")
  // MAX over an empty table yields a row holding null, which counts as version 0.
  return Number(row?.v ?? 0)
}

export async function runMigrations(
  db: SqlExecutor,
  migrations: readonly Migration[],
): Promise<number> {
  const supported = newestVersion(migrations)
  await db.run("PRAGMA foreign_keys = ON")
  await db.run(
    "CREATE TABLE IF NOT EXISTS schema_migrations (version INTEGER PRIMARY KEY, applied_at TEXT NOT NULL)",
  )
  const current = await storedVersion(db)
  if (current > supported) throw new SchemaTooNewError(current, supported)

  for (const { version, up } of migrations.filter((migration) => migration.version > current)) {
    // Each migration commits together with its version row, so a failure in version 3 leaves 1 and
    // 2 in place and 3 is tried again next time.
    await db.transaction(async (tx) => {
      // Another tab may have brought the same database further since we looked.
      if ((await storedVersion(tx)) >= version) return
      await up(tx)
      await tx.run("INSERT INTO schema_migrations (version, applied_at) VALUES (?, ?)", [
        version,
        new Date().toISOString(),
      ])
    })
  }
  return supported
}
