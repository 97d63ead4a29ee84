import type { SqlTransaction } from "@/core/sqlite"
import {
  IN_SCOPE,
  insertRow,
  type RecordsContext,
  reader,
  scopeIds,
  text,
  withinTransaction,
} from "@/organizer/data/database"
import { type CanonicalInstant, OrganizerValidationError } from "@/organizer/data/scope"
import { isItemKind, type OrganizerItemKind, type OrganizerItemRef, requireItem } from "./itemRef"
import { itemTable } from "./itemTable"

export interface OrganizerLabel {
  id: string
  name: string
  created_at: CanonicalInstant
}

function linkColumn(kind: OrganizerItemKind): string {
  if (!isItemKind(kind)) throw new OrganizerValidationError("tipo de elemento no etiquetable")
  return `${kind}_id`
}

export type LabelsRepository = ReturnType<typeof createLabelsRepository>

export function createLabelsRepository(context: RecordsContext) {
  const { db, scope, uuid, now } = context
  const ids = scopeIds(scope)
  const labels = itemTable<OrganizerLabel>(context, {
    table: "labels",
    entity: "etiqueta",
    columns: "id, name, created_at",
    orderBy: "name COLLATE NOCASE, id",
  })

  return {
    list: (tx?: SqlTransaction): Promise<OrganizerLabel[]> => labels.select([], tx),

    create: (name: string, tx?: SqlTransaction): Promise<OrganizerLabel> =>
      withinTransaction(db, tx, (tx) =>
        labels.insert(uuid(), { name: text(name), created_at: now() }, tx),
      ),

    rename: (id: string, name: string, tx?: SqlTransaction): Promise<OrganizerLabel> =>
      withinTransaction(db, tx, async (tx) => {
        await labels.existing(id, tx)
        await tx.run(`UPDATE labels SET name = ? WHERE ${IN_SCOPE} AND id = ?`, [
          text(name),
          ...ids,
          id,
        ])
        return labels.existing(id, tx)
      }),

    delete: (id: string, tx?: SqlTransaction): Promise<void> =>
      withinTransaction(db, tx, (tx) => labels.remove(id, tx)),

    assign: (item: OrganizerItemRef, labelId: string, tx?: SqlTransaction): Promise<void> =>
      withinTransaction(db, tx, async (tx) => {
        const column = linkColumn(item.kind)
        await labels.existing(labelId, tx)
        await requireItem(tx, scope, item)
        const linked = await tx.all(
          `SELECT 1 FROM item_labels WHERE ${IN_SCOPE} AND label_id = ? AND ${column} = ?`,
          [...ids, labelId, item.id],
        )
        if (linked.length > 0) return
        await insertRow(tx, scope, "item_labels", { label_id: labelId, [column]: item.id })
      }),

    unassign: (item: OrganizerItemRef, labelId: string, tx?: SqlTransaction): Promise<void> =>
      withinTransaction(db, tx, (tx) =>
        tx.run(
          `DELETE FROM item_labels WHERE ${IN_SCOPE} AND label_id = ? AND ${linkColumn(item.kind)} = ?`,
          [...ids, labelId, item.id],
        ),
      ),

    forItem: async (item: OrganizerItemRef, tx?: SqlTransaction): Promise<OrganizerLabel[]> =>
      labels.select(
        [
          [
            `id IN (SELECT label_id FROM item_labels AS link
              WHERE link.principal_id = labels.principal_id
                AND link.workspace_id = labels.workspace_id AND link.${linkColumn(item.kind)} = ?)`,
            item.id,
          ],
        ],
        tx,
      ),

    /** The labels of every item of one kind that has any, by the item's id. */
    async ofAll(
      kind: OrganizerItemKind,
      tx?: SqlTransaction,
    ): Promise<ReadonlyMap<string, OrganizerLabel[]>> {
      const column = linkColumn(kind)
      const rows = await reader(db, tx).all<OrganizerLabel & { item_id: string }>(
        `SELECT ${column} AS item_id, id, name, labels.created_at
          FROM item_labels JOIN labels USING (principal_id, workspace_id)
          WHERE ${IN_SCOPE} AND id = label_id AND ${column} IS NOT NULL
          ORDER BY name COLLATE NOCASE, id`,
        ids,
      )
      const labelsOf = new Map<string, OrganizerLabel[]>()
      for (const { item_id, ...label } of rows) {
        labelsOf.set(item_id, [...(labelsOf.get(item_id) ?? []), label])
      }
      return labelsOf
    },

    async itemIds(
      labelId: string,
      kind: OrganizerItemKind,
      tx?: SqlTransaction,
    ): Promise<string[]> {
      const column = linkColumn(kind)
      const rows = await reader(db, tx).all<{ id: string }>(
        `SELECT ${column} AS id FROM item_labels
          WHERE ${IN_SCOPE} AND label_id = ? AND ${column} IS NOT NULL ORDER BY ${column}`,
        [...ids, labelId],
      )
      return rows.map(({ id }) => id)
    },
  }
}
