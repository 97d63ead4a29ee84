/*
 * Reads all exported rows of a scope into memory, writes them into a database and takes digests to
 * compare two snapshots. Reading and writing take tables, columns and order from `EXPORT_TABLES`,
 * so what one reads the other can write. Both join the caller's transaction if there is one.
 * Writing checks format, scope and instants before it opens a transaction, and refuses a scope
 * that already exists.
 */
import { canonicalJson } from "@/core/digest"
import type { SqlTransaction, SqlValue } from "@/core/sqlite"
import {
  IN_SCOPE,
  insertRow,
  type OrganizerDb,
  scopeIds,
  withinTransaction,
} from "@/organizer/data/database"
import {
  canonicalDigest,
  makeOrganizerScope,
  type OrganizerScope,
  OrganizerScopeError,
  OrganizerValidationError,
  sameScope,
  toCanonicalInstant,
} from "@/organizer/data/scope"
import { EXPORT_TABLES, type ExportTableName, forEachTable } from "./exportTables"

export type SnapshotRow = Record<string, unknown>

export interface OrganizerScopeRow {
  created_at: string
  legacy_choice: string | null
  legacy_decided_at: string | null
}

/** Everything that one scope holds, apart from what a team shares with it. */
export interface OrganizerSnapshot {
  format: 1
  scope: OrganizerScope
  scopeRow: OrganizerScopeRow
  tables: Record<ExportTableName, SnapshotRow[]>
}

export interface SnapshotDigests {
  scopeRowSha256: string
  tables: Record<ExportTableName, { rows: number; sha256: string }>
}

export async function snapshotDigests({
  scopeRow,
  tables,
}: Pick<OrganizerSnapshot, "scopeRow" | "tables">): Promise<SnapshotDigests> {
  // `forEachTable` calls back synchronously, so it lays out the counts and the loop below awaits
  // the hashes.
  const digests = forEachTable((table) => ({ rows: tables[table].length, sha256: "" }))
  for (const [table] of EXPORT_TABLES) digests[table].sha256 = await canonicalDigest(tables[table])
  return { scopeRowSha256: await canonicalDigest(scopeRow), tables: digests }
}

/**
 * Compares the scope row and the tables only; the scope itself is not part of the digests.
 */
export async function holdSameData(a: OrganizerSnapshot, b: OrganizerSnapshot): Promise<boolean> {
  return canonicalJson(await snapshotDigests(a)) === canonicalJson(await snapshotDigests(b))
}

export function readOrganizerSnapshot(
  db: OrganizerDb,
  { principalId, workspaceId }: OrganizerScope,
  tx?: SqlTransaction,
): Promise<OrganizerSnapshot> {
  const scope = makeOrganizerScope(principalId, workspaceId)
  const ids = scopeIds(scope)
  return withinTransaction(db, tx, async (tx) => {
    const [scopeRow] = await tx.all<OrganizerScopeRow>(
      `SELECT created_at, legacy_choice, legacy_decided_at FROM scopes WHERE ${IN_SCOPE}`,
      ids,
    )
    // A scope without rows gives empty tables; one without its own row is an error, so the two
    // can't be confused.
    if (!scopeRow) throw new OrganizerScopeError("el ámbito no existe en esta base")
    // A callback and not a shared value, so each table gets an array of its own.
    const tables = forEachTable((): SnapshotRow[] => [])
    for (const [table, { columns, orderBy }] of EXPORT_TABLES) {
      tables[table] = await tx.all(
        `SELECT ${columns.join(", ")} FROM ${table} WHERE ${IN_SCOPE} ORDER BY ${orderBy.join(", ")}`,
        ids,
      )
    }
    return { format: 1, scope, scopeRow, tables }
  })
}

interface WriteOptions {
  /** Notifications of earlier reminders may still exist: theirs must not be taken for new ones. */
  remapNativeIds?: boolean
}

/** Into a database that doesn't have the scope yet. */
export async function writeOrganizerSnapshot(
  db: OrganizerDb,
  { principalId, workspaceId }: OrganizerScope,
  snapshot: OrganizerSnapshot,
  tx?: SqlTransaction,
  { remapNativeIds = false }: WriteOptions = {},
): Promise<void> {
  const scope = makeOrganizerScope(principalId, workspaceId)
  if (snapshot.format !== 1) {
    throw new OrganizerValidationError("formato de instantánea no soportado")
  }
  if (!sameScope(scope, snapshot.scope)) {
    throw new OrganizerScopeError("la instantánea es de otro ámbito")
  }
  checkInstants(snapshot)

  await withinTransaction(db, tx, async (tx) => {
    const found = await tx.all(`SELECT 1 FROM scopes WHERE ${IN_SCOPE}`, scopeIds(scope))
    // Merging is never tried: a restore retires the old scope first, in the same transaction.
    if (found.length > 0) throw new OrganizerValidationError("el ámbito destino ya existe")
    // Members that are absent are written as null.
    const { created_at, legacy_choice = null, legacy_decided_at = null } = snapshot.scopeRow
    await insertRow(tx, scope, "scopes", { created_at, legacy_choice, legacy_decided_at })
    // Follows the table order, so rows are there before others cite them by id.
    for (const [table, { columns }] of EXPORT_TABLES) {
      // Without the column the database numbers the reminders itself. No other exported table
      // holds a `native_id` that would have to follow.
      const written = remapNativeIds ? columns.filter((column) => column !== "native_id") : columns
      await insertRows(tx, scope, table, written, snapshot.tables[table])
    }
  })
}

/** A statement takes 999 values at most on older phones. */
const VALUES_AT_ONCE = 900

/** Many rows at once: each statement crosses to the phone's database and back. */
async function insertRows(
  tx: SqlTransaction,
  scope: OrganizerScope,
  table: ExportTableName,
  columns: readonly string[],
  rows: readonly SnapshotRow[],
): Promise<void> {
  const names = ["principal_id", "workspace_id", ...columns]
  const places = `(${names.map(() => "?").join(", ")})`
  // Counts the two scope ids as well: `tasks` has 11 columns, so 13 values a row and 69 rows a
  // statement, 897 values in all. 200 tasks take three statements of 69, 69 and 62 rows.
  const atOnce = Math.floor(VALUES_AT_ONCE / names.length)
  // An empty table runs no statement, which matters because VALUES without a row is not valid SQL.
  for (let start = 0; start < rows.length; start += atOnce) {
    const some = rows.slice(start, start + atOnce)
    await tx.run(
      `INSERT INTO ${table} (${names.join(", ")}) VALUES ${some.map(() => places).join(", ")}`,
      some.flatMap((row) => [
        ...scopeIds(scope),
        ...columns.map((column) => storable(row[column])),
      ]),
    )
  }
}

/**
 * Booleans, objects and arrays throw, as they would not come back from the database as they went
 * in.
 */
function storable(value: unknown): SqlValue {
  if (typeof value === "string" || typeof value === "number") return value
  if (value === null || value === undefined) return null
  throw new OrganizerValidationError("valor no admitido en la instantánea")
}

function checkInstants({ scopeRow, tables }: OrganizerSnapshot): void {
  checkInstant(scopeRow.created_at)
  checkInstantOrNull(scopeRow.legacy_decided_at)
  for (const [table, { instants, instantsOrNull = [] }] of EXPORT_TABLES) {
    for (const row of tables[table]) {
      for (const column of instants) checkInstant(row[column])
      for (const column of instantsOrNull) checkInstantOrNull(row[column])
    }
  }
}

/**
 * For columns that must hold an instant; `checkInstantOrNull` alone would let null pass.
 */
function checkInstant(value: unknown): void {
  if (value === null || value === undefined) {
    throw new OrganizerValidationError("falta un instante obligatorio en la instantánea")
  }
  checkInstantOrNull(value)
}

function checkInstantOrNull(value: unknown): void {
  if (value === null || value === undefined) return
  let canonical: string | null = null
  try {
    canonical = toCanonicalInstant(value)
  } catch {
    // Refused below.
  }
  // The value must already be canonical, not just convertible, since rewriting it would change the
  // digest. For "2024-02-30T00:00:00.000000Z" the result is null or another day, and both differ
  // from the value.
  if (canonical !== value) {
    throw new OrganizerValidationError("instante no canónico o inexistente en la instantánea")
  }
}
