/**
 * Describes the exported tables: which columns a copy holds, how its rows are sorted and which
 * columns must be instants. Key order is writing order, so `item_labels` and `reminders` stand
 * after the tasks and events whose ids they hold. The type of the names, the list of entries and
 * `forEachTable` all derive from the one object, so a table added there reaches them too.
 */
interface ExportTable {
  columns: readonly string[]
  /**
   * Has to give the rows one fixed order, since a table's digest changes with it. `item_labels`
   * has no id and sorts by all its columns.
   */
  orderBy: readonly string[]
  instants: readonly string[]
  instantsOrNull?: readonly string[]
}

const TIMED = [
  "completed",
  "source_type",
  "duration_min",
  "column_index",
  "created_at",
  "updated_at",
]

/** What a copy holds, in the order in which it can be written back. */
export const ORGANIZER_EXPORT_TABLES = {
  tasks: {
    columns: ["id", "room_id", "name", "description", "due_at", ...TIMED],
    orderBy: ["id"],
    instants: ["due_at", "created_at", "updated_at"],
  },
  events: {
    columns: ["id", "task_id", "room_id", "starts_at", "description", ...TIMED],
    orderBy: ["id"],
    instants: ["starts_at", "created_at", "updated_at"],
  },
  notes: {
    columns: ["id", "title", "content", "source_type", "created_at", "updated_at"],
    orderBy: ["id"],
    instants: ["created_at", "updated_at"],
  },
  labels: { columns: ["id", "name", "created_at"], orderBy: ["id"], instants: ["created_at"] },
  item_labels: {
    columns: ["label_id", "task_id", "event_id", "note_id"],
    orderBy: ["label_id", "task_id", "event_id", "note_id"],
    instants: [],
  },
  reminders: {
    columns: ["native_id", "task_id", "event_id", "fire_at", "notified_at"],
    orderBy: ["native_id"],
    instants: ["fire_at"],
    instantsOrNull: ["notified_at"],
  },
  preferences: {
    columns: ["key", "value", "updated_at"],
    orderBy: ["key"],
    instants: ["updated_at"],
  },
  legacy_origin: {
    columns: ["kind", "source_id", "local_id", "imported_at"],
    orderBy: ["kind", "source_id"],
    instants: ["imported_at"],
  },
} satisfies Record<string, ExportTable>

export type ExportTableName = keyof typeof ORGANIZER_EXPORT_TABLES

/**
 * `Object.entries` keeps the order of the keys but widens them to `string`; the cast brings the
 * names back.
 */
export const EXPORT_TABLES = Object.entries(ORGANIZER_EXPORT_TABLES) as [
  ExportTableName,
  ExportTable,
][]

/** One value for each exported table, in their order. */
export const forEachTable = <Value>(
  value: (table: ExportTableName) => Value,
): Record<ExportTableName, Value> =>
  Object.fromEntries(EXPORT_TABLES.map(([table]) => [table, value(table)])) as Record<
    ExportTableName,
    Value
  >
