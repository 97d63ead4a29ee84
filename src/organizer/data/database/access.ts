import type { SqlTransaction } from "@/core/sqlite"
import {
  type CanonicalInstant,
  type OrganizerScope,
  OrganizerScopeError,
} from "@/organizer/data/scope"
import type { Columns } from "./columns"

/** Statements and transactions, of a database or inside a transaction; perhaps guarded. */
export interface OrganizerDb extends SqlTransaction {
  /** Puts a caller's transaction under the same check. */
  guard?: (tx: SqlTransaction) => SqlTransaction
}

/** What all repositories of one scope work with. */
export interface RecordsContext {
  db: OrganizerDb
  scope: OrganizerScope
  uuid: () => string
  now: () => CanonicalInstant
}

/** Refuses every statement from the moment another user is signed in, also inside a transaction. */
export function guardExecutor(db: SqlTransaction, isCurrent: () => boolean): OrganizerDb {
  const check = () => {
    if (!isCurrent()) {
      throw new OrganizerScopeError("el ámbito de este repositorio ya no es la identidad vigente")
    }
  }
  const guard = (inner: SqlTransaction): SqlTransaction => ({
    async run(sql, params) {
      check()
      await inner.run(sql, params)
    },
    async all<Row>(sql: string, params?: Parameters<SqlTransaction["all"]>[1]) {
      check()
      return inner.all<Row>(sql, params)
    },
    async transaction(work) {
      check()
      return inner.transaction((tx) => work(guard(tx)))
    },
  })
  return { ...guard(db), guard }
}

/** Runs as a transaction of its own, or as a part of the caller's, which then commits it. */
export function withinTransaction<T>(
  db: OrganizerDb,
  tx: SqlTransaction | undefined,
  work: (tx: SqlTransaction) => Promise<T>,
): Promise<T> {
  if (!tx) return db.transaction(work)
  return (db.guard?.(tx) ?? tx).transaction(work)
}

/** Where a read looks: a caller's transaction sees its own writes, others must not. */
export function reader(db: OrganizerDb, tx: SqlTransaction | undefined): SqlTransaction {
  return tx ? (db.guard?.(tx) ?? tx) : db
}

export const IN_SCOPE = "principal_id = ? AND workspace_id = ?"

export const scopeIds = ({ principalId, workspaceId }: OrganizerScope): [string, string] => [
  principalId,
  workspaceId,
]

export async function insertRow(
  db: SqlTransaction,
  scope: OrganizerScope,
  table: string,
  columns: Columns,
): Promise<void> {
  const names = ["principal_id", "workspace_id", ...Object.keys(columns)]
  await db.run(
    `INSERT INTO ${table} (${names.join(", ")}) VALUES (${names.map(() => "?").join(", ")})`,
    [...scopeIds(scope), ...Object.values(columns)],
  )
}
