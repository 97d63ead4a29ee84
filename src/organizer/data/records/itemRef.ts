import type { SqlTransaction } from "@/core/sqlite"
import { IN_SCOPE, scopeIds } from "@/organizer/data/database"
import { OrganizerNotFoundError, type OrganizerScope } from "@/organizer/data/scope"

export type OrganizerItemKind = "task" | "event" | "note"

export interface OrganizerItemRef {
  kind: OrganizerItemKind
  id: string
}

const ITEM_TABLES = { task: "tasks", event: "events", note: "notes" } as const

export const isItemKind = (kind: string): kind is OrganizerItemKind =>
  Object.hasOwn(ITEM_TABLES, kind)

export async function requireItem(
  db: SqlTransaction,
  scope: OrganizerScope,
  { kind, id }: OrganizerItemRef,
  entity: string = kind,
): Promise<void> {
  const found = await db.all(`SELECT 1 FROM ${ITEM_TABLES[kind]} WHERE ${IN_SCOPE} AND id = ?`, [
    ...scopeIds(scope),
    id,
  ])
  if (found.length === 0) throw new OrganizerNotFoundError(entity, id)
}
