import type { SqlTransaction } from "@/core/sqlite"
import {
  type Columns,
  IN_SCOPE,
  insertRow,
  type RecordsContext,
  reader,
  scopeIds,
  withinTransaction,
} from "@/organizer/data/database"

type TeamTable = "team_state" | "team_links" | "team_outbox" | "team_cache" | "team_conflicts"

/** The scope's rows of one table. Column names come from the code alone, never from outside. */
export function teamTable<Row>(
  { db, scope }: RecordsContext,
  table: TeamTable,
  orderBy = "principal_id",
) {
  const matching = (wanted: Columns) => ({
    where: [IN_SCOPE, ...Object.keys(wanted).map((column) => `${column} = ?`)].join(" AND "),
    values: [...scopeIds(scope), ...Object.values(wanted)],
  })

  async function select(wanted: Columns = {}, tx?: SqlTransaction): Promise<Row[]> {
    const { where, values } = matching(wanted)
    return reader(db, tx).all<Row>(
      `SELECT * FROM ${table} WHERE ${where} ORDER BY ${orderBy}`,
      values,
    )
  }

  return {
    select,
    first: async (wanted: Columns, tx?: SqlTransaction): Promise<Row | null> =>
      (await select(wanted, tx))[0] ?? null,

    insert: (columns: Columns, tx?: SqlTransaction): Promise<void> =>
      withinTransaction(db, tx, (tx) => insertRow(tx, scope, table, columns)),

    update: (wanted: Columns, changes: Columns, tx?: SqlTransaction): Promise<void> =>
      withinTransaction(db, tx, (tx) => {
        const { where, values } = matching(wanted)
        const set = Object.keys(changes).map((column) => `${column} = ?`)
        return tx.run(`UPDATE ${table} SET ${set.join(", ")} WHERE ${where}`, [
          ...Object.values(changes),
          ...values,
        ])
      }),

    remove: (wanted: Columns = {}, tx?: SqlTransaction): Promise<void> =>
      withinTransaction(db, tx, (tx) => {
        const { where, values } = matching(wanted)
        return tx.run(`DELETE FROM ${table} WHERE ${where}`, values)
      }),
  }
}
