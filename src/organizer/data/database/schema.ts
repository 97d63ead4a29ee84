/*
 * Defines the organizer's tables as two numbered migrations, each a list of statements run in
 * order. Rows belong to a scope, the pair of principal_id and workspace_id, and scopes is the root
 * that the other tables hang from, directly or through the item they cite. Deleting a scope
 * therefore clears its data by cascade, as long as SQLite has foreign keys switched on. The CHECKs
 * and unique indexes hold the rules between columns, so a write that breaks one fails whatever
 * code sent it.
 */
import type { Migration } from "@/core/sqlite"
import { instant, instantOrNull, OF_SCOPE, SCOPE_COLUMNS } from "./schemaParts"
import { ORGANIZER_TEAM_SCHEMA_V2 } from "./teamSchema"

/**
 * The scope is part of the key, so a row can't cite an item of another scope. When the cited
 * column is null SQLite doesn't check the key, which is what lets an event have no task, or a
 * label link leave two of its three items empty.
 */
const belongsTo = (column: string, table: string) =>
  `FOREIGN KEY (principal_id, workspace_id, ${column})
    REFERENCES ${table} (principal_id, workspace_id, id)`

/**
 * Columns that tasks and events share. A CHECK passes when it yields null, so duration_min may be
 * left empty though its range doesn't mention null. source_type has no default and must be given
 * in every insert.
 */
const TIMED_ITEM = `
  completed INTEGER NOT NULL DEFAULT 0 CHECK (completed IN (0,1)),
  source_type TEXT NOT NULL CHECK (source_type IN ('manual','csv','ai')),
  duration_min INTEGER CHECK (duration_min BETWEEN 0 AND 10080),
  column_index INTEGER NOT NULL DEFAULT 0 CHECK (column_index BETWEEN 0 AND 49),
  ${instant("created_at")},
  ${instant("updated_at")}`

/**
 * Tables come before the indexes on them. An item_labels row cites exactly one item: for a task
 * the sum is 1 + 0 + 0 = 1, and with two items it is 2 and fails. A reminder likewise has a task
 * or an event, not both, and the partial unique indexes allow one reminder per item.
 * events.task_id has no cascade: deleting a task that events still cite fails, while deleting the
 * whole scope works, since NO ACTION is checked at the end of the statement. Label names clash
 * regardless of ASCII case, so "Riego" and "riego" can't coexist in a scope.
 */
const ORGANIZER_SCHEMA_V1 = [
  `CREATE TABLE scopes (
    principal_id TEXT NOT NULL CHECK (length(principal_id) > 0),
    workspace_id TEXT NOT NULL CHECK (length(workspace_id) > 0),
    ${instant("created_at")},
    legacy_choice TEXT CHECK (legacy_choice IN ('imported','empty')),
    ${instantOrNull("legacy_decided_at")},
    CHECK ((legacy_choice IS NULL) = (legacy_decided_at IS NULL)),
    PRIMARY KEY (principal_id, workspace_id)
  )`,
  `CREATE TABLE tasks (
    ${SCOPE_COLUMNS},
    id TEXT NOT NULL,
    room_id TEXT,
    name TEXT NOT NULL CHECK (length(name) BETWEEN 1 AND 255),
    description TEXT NOT NULL CHECK (length(description) BETWEEN 1 AND 1024),
    ${instant("due_at")},
    ${TIMED_ITEM},
    PRIMARY KEY (principal_id, workspace_id, id),
    ${OF_SCOPE}
  )`,
  "CREATE INDEX idx_tasks_due ON tasks (principal_id, workspace_id, due_at)",
  `CREATE TABLE events (
    ${SCOPE_COLUMNS},
    id TEXT NOT NULL,
    task_id TEXT,
    room_id TEXT,
    ${instant("starts_at")},
    description TEXT NOT NULL CHECK (length(description) BETWEEN 1 AND 1024),
    ${TIMED_ITEM},
    PRIMARY KEY (principal_id, workspace_id, id),
    ${OF_SCOPE},
    ${belongsTo("task_id", "tasks")} ON DELETE NO ACTION
  )`,
  "CREATE INDEX idx_events_start ON events (principal_id, workspace_id, starts_at)",
  "CREATE INDEX idx_events_task ON events (principal_id, workspace_id, task_id)",
  `CREATE TABLE notes (
    ${SCOPE_COLUMNS},
    id TEXT NOT NULL,
    title TEXT CHECK (title IS NULL OR length(title) <= 255),
    content TEXT NOT NULL CHECK (length(content) >= 1),
    source_type TEXT NOT NULL DEFAULT 'manual' CHECK (source_type IN ('manual','ai')),
    ${instant("created_at")},
    ${instant("updated_at")},
    PRIMARY KEY (principal_id, workspace_id, id),
    ${OF_SCOPE}
  )`,
  "CREATE INDEX idx_notes_updated ON notes (principal_id, workspace_id, updated_at)",
  `CREATE TABLE labels (
    ${SCOPE_COLUMNS},
    id TEXT NOT NULL,
    name TEXT NOT NULL CHECK (length(name) BETWEEN 1 AND 64),
    ${instant("created_at")},
    PRIMARY KEY (principal_id, workspace_id, id),
    ${OF_SCOPE}
  )`,
  `CREATE UNIQUE INDEX uq_labels_name
    ON labels (principal_id, workspace_id, name COLLATE NOCASE)`,
  `CREATE TABLE item_labels (
    ${SCOPE_COLUMNS},
    label_id TEXT NOT NULL,
    task_id TEXT,
    event_id TEXT,
    note_id TEXT,
    CHECK ((task_id IS NOT NULL) + (event_id IS NOT NULL) + (note_id IS NOT NULL) = 1),
    ${belongsTo("label_id", "labels")} ON DELETE CASCADE,
    ${belongsTo("task_id", "tasks")} ON DELETE CASCADE,
    ${belongsTo("event_id", "events")} ON DELETE CASCADE,
    ${belongsTo("note_id", "notes")} ON DELETE CASCADE
  )`,
  ...["task", "event", "note"].map(
    (kind) => `CREATE UNIQUE INDEX uq_item_labels_${kind}
      ON item_labels (principal_id, workspace_id, ${kind}_id, label_id)
      WHERE ${kind}_id IS NOT NULL`,
  ),
  "CREATE INDEX idx_item_labels_label ON item_labels (principal_id, workspace_id, label_id)",
  // Autoincrement, so that a deleted reminder's notification is never taken for a newer one's.
  `CREATE TABLE reminders (
    native_id INTEGER PRIMARY KEY AUTOINCREMENT CHECK (native_id BETWEEN 1 AND 1147483647),
    ${SCOPE_COLUMNS},
    task_id TEXT,
    event_id TEXT,
    ${instant("fire_at")},
    ${instantOrNull("notified_at")},
    CHECK ((task_id IS NULL) <> (event_id IS NULL)),
    ${belongsTo("task_id", "tasks")} ON DELETE CASCADE,
    ${belongsTo("event_id", "events")} ON DELETE CASCADE
  )`,
  ...["task", "event"].map(
    (kind) => `CREATE UNIQUE INDEX uq_reminders_${kind}
      ON reminders (principal_id, workspace_id, ${kind}_id) WHERE ${kind}_id IS NOT NULL`,
  ),
  `CREATE INDEX idx_reminders_due
    ON reminders (principal_id, workspace_id, fire_at) WHERE notified_at IS NULL`,
  `CREATE TABLE preferences (
    ${SCOPE_COLUMNS},
    key TEXT NOT NULL CHECK (length(key) BETWEEN 1 AND 64),
    value TEXT NOT NULL,
    ${instant("updated_at")},
    PRIMARY KEY (principal_id, workspace_id, key),
    ${OF_SCOPE}
  )`,
  // The ledger outlives the copies it names, so a deleted one isn't copied again.
  `CREATE TABLE legacy_origin (
    ${SCOPE_COLUMNS},
    kind TEXT NOT NULL CHECK (kind IN ('task','note')),
    source_id TEXT NOT NULL,
    local_id TEXT NOT NULL,
    ${instant("imported_at")},
    PRIMARY KEY (principal_id, workspace_id, kind, source_id),
    ${OF_SCOPE}
  )`,
]

/**
 * Wraps a list of statements as one migration. The first statement that fails rejects up, and the
 * rest aren't run.
 */
const running = (version: number, statements: readonly string[]): Migration => ({
  version,
  async up(db) {
    // One at a time, because an index can be created only once its table exists.
    for (const statement of statements) await db.run(statement)
  },
})

/**
 * Kept in ascending order: the tables of version 2 refer to scopes, which version 1 creates.
 */
export const ORGANIZER_MIGRATIONS: readonly Migration[] = [
  running(1, ORGANIZER_SCHEMA_V1),
  running(2, ORGANIZER_TEAM_SCHEMA_V2),
]
