import type { SqlTransaction, SqlValue } from "@/core/sqlite"
import {
  buildUpdateSet,
  type Codecs,
  type Columns,
  IN_SCOPE,
  insertRow,
  type RecordsContext,
  reader,
  scopeIds,
  withinTransaction,
} from "@/organizer/data/database"
import { OrganizerNotFoundError } from "@/organizer/data/scope"

interface ItemTableSpec {
  table: "tasks" | "events" | "notes" | "labels"
  /** What a missing item is called. */
  entity: string
  columns: string
  orderBy: string
}

type Wanted = readonly (readonly [condition: string, value: SqlValue | undefined])[]

/** The rows of one kind of item, each found by its id. */
export function itemTable<Item>(
  { db, scope }: RecordsContext,
  { table, entity, columns, orderBy }: ItemTableSpec,
) {
  /** A condition whose value is undefined isn't asked. */
  async function select(wanted: Wanted, tx?: SqlTransaction): Promise<Item[]> {
    const asked = wanted.filter(([, value]) => value !== undefined)
    const rows = await reader(db, tx).all(
      `SELECT ${columns} FROM ${table}
        WHERE ${[IN_SCOPE, ...asked.map(([condition]) => condition)].join(" AND ")}
        ORDER BY ${orderBy}`,
      [...scopeIds(scope), ...asked.map(([, value]) => value as SqlValue)],
    )
    return rows.map((row) =>
      "completed" in row ? { ...row, completed: row.completed === 1 } : row,
    ) as Item[]
  }

  async function get(id: string, tx?: SqlTransaction): Promise<Item | null> {
    return (await select([["id = ?", id]], tx))[0] ?? null
  }

  async function existing(id: string, tx: SqlTransaction): Promise<Item> {
    const item = await get(id, tx)
    if (!item) throw new OrganizerNotFoundError(entity, id)
    return item
  }

  return {
    select,
    get,
    existing,

    async insert(id: string, fields: Columns, tx: SqlTransaction): Promise<Item> {
      await insertRow(tx, scope, table, { id, ...fields })
      return existing(id, tx)
    },

    /** Without a change the item keeps its time of the last one. */
    update: (
      id: string,
      { codecs, patch, now }: { codecs: Codecs; patch: object; now: () => string },
      tx?: SqlTransaction,
    ): Promise<Item> =>
      withinTransaction(db, tx, async (tx) => {
        const before = await existing(id, tx)
        const set = buildUpdateSet(codecs, patch)
        if (!set) return before
        await tx.run(
          `UPDATE ${table} SET ${set.clause}, updated_at = ? WHERE ${IN_SCOPE} AND id = ?`,
          [...set.params, now(), ...scopeIds(scope), id],
        )
        return existing(id, tx)
      }),

    async remove(id: string, tx: SqlTransaction): Promise<void> {
      await existing(id, tx)
      await tx.run(`DELETE FROM ${table} WHERE ${IN_SCOPE} AND id = ?`, [...scopeIds(scope), id])
    },
  }
}
