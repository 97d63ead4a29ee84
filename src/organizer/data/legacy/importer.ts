/*
 * Copies older tasks and notes into the local tables once per scope and records each copy in the
 * legacy_origin ledger. importPrivate parses the whole payload first, then settles which cited
 * areas are missing, then hands the records to write. There one transaction checks that no choice
 * was made, copies, compares the counts and sets the choice, so these stand or fall together.
 * startEmpty sets the choice without copying, which closes the import as well.
 */
import type { SqlTransaction } from "@/core/sqlite"
import {
  findMissingRooms,
  IN_SCOPE,
  type IsRoomCurrent,
  insertRow,
  type RecordsContext,
  runRoomGuardedWrite,
  scopeIds,
  withinTransaction,
} from "@/organizer/data/database"
import type {
  NotesRepository,
  ScopeStateRepository,
  TasksRepository,
} from "@/organizer/data/records"
import { OrganizerAreaMissingError, OrganizerValidationError } from "@/organizer/data/scope"
import { type LegacyImportRecords, parseLegacyOrganizerExport } from "./model/legacyExport"

interface Counts {
  tasks: number
  notes: number
}

export interface LegacyImportReport {
  received: Counts
  imported: Counts
  skipped: Counts
}

class OrganizerLegacyImportError extends Error {
  override readonly name = "OrganizerLegacyImportError"
}

export interface LegacyImportOptions {
  /** Copies what cites a missing area without its area, in place of refusing the whole. */
  withoutMissingAreas?: boolean
}

interface LegacyParts {
  scopeState: ScopeStateRepository
  tasks: TasksRepository
  notes: NotesRepository
  isRoomCurrent?: IsRoomCurrent
}

/**
 * Ties the names of one kind together: items is the key in the reports and the alias in count,
 * kind is the ledger's value and the prefix of its alias, word goes into error messages. The calls
 * to copy pick entries by position, so the order matters.
 */
const KINDS = [
  { items: "tasks", kind: "task", word: "tarea" },
  { items: "notes", kind: "note", word: "nota" },
] as const

export type LegacyImporter = ReturnType<typeof createLegacyImporter>

export function createLegacyImporter(
  { db, scope, now }: RecordsContext,
  { scopeState, tasks, notes, isRoomCurrent }: LegacyParts,
) {
  const ids = scopeIds(scope)

  // Counts rows and ledger entries of the scope in one statement. Each of the four subqueries has
  // two placeholders, hence ids four times.
  async function count(tx: SqlTransaction): Promise<Record<string, number>> {
    const inScope = (table: string, and = "") =>
      `(SELECT count(*) FROM ${table} WHERE ${IN_SCOPE} ${and})`
    const [row] = await tx.all<Record<string, number>>(
      `SELECT ${inScope("tasks")} AS tasks, ${inScope("notes")} AS notes,
        ${inScope("legacy_origin", "AND kind = 'task'")} AS task_origins,
        ${inScope("legacy_origin", "AND kind = 'note'")} AS note_origins`,
      [...ids, ...ids, ...ids, ...ids],
    )
    return row ?? {}
  }

  async function copiedBefore(tx: SqlTransaction, kind: "task" | "note"): Promise<Set<string>> {
    const rows = await tx.all<{ source_id: string }>(
      `SELECT source_id FROM legacy_origin WHERE ${IN_SCOPE} AND kind = ?`,
      [...ids, kind],
    )
    return new Set(rows.map(({ source_id }) => source_id))
  }

  const write = (records: LegacyImportRecords, tx?: SqlTransaction): Promise<LegacyImportReport> =>
    withinTransaction(db, tx, async (tx) => {
      // Read inside the transaction, so that the check and the later setLegacyChoice see the same
      // state.
      if ((await scopeState.legacyChoice(tx)) !== null) {
        throw new OrganizerValidationError("la elección legacy ya está fijada")
      }
      const before = await count(tx)
      // Taken once, so all ledger rows of one import have the same instant.
      const imported_at = now()
      const report: LegacyImportReport = {
        received: { tasks: records.tasks.length, notes: records.notes.length },
        imported: { tasks: 0, notes: 0 },
        skipped: { tasks: 0, notes: 0 },
      }

      async function copy<Item extends { sourceId: string }>(
        { items, kind }: (typeof KINDS)[number],
        received: readonly Item[],
        create: (item: Omit<Item, "sourceId">) => Promise<{ id: string }>,
      ): Promise<void> {
        // Read once and not extended in the loop; this is enough because the parser has refused
        // repeated source identifiers.
        const known = await copiedBefore(tx, kind)
        for (const { sourceId, ...item } of received) {
          if (known.has(sourceId)) {
            report.skipped[items] += 1
            continue
          }
          // The item comes first, since the ledger row needs the local id that create returns.
          const { id: local_id } = await create(item)
          const origin = { kind, source_id: sourceId, local_id, imported_at }
          await insertRow(tx, scope, "legacy_origin", origin)
          report.imported[items] += 1
        }
      }
      await copy(KINDS[0], records.tasks, (task) => tasks.create(task, tx))
      await copy(KINDS[1], records.notes, (note) => notes.create(note, tx))

      // Counts again before the choice is set: a mismatch throws, and the transaction's work fails
      // without marking the import as done.
      reconcile(report, before, await count(tx))
      await scopeState.setLegacyChoice("imported", tx)
      return report
    })

  return {
    async importPrivate(
      payload: unknown,
      tx?: SqlTransaction,
      { withoutMissingAreas = false }: LegacyImportOptions = {},
    ): Promise<LegacyImportReport> {
      const records = parseLegacyOrganizerExport(payload, scope)
      const rooms = records.tasks.map(({ room_id }) => room_id)
      // Also true for an empty list. With no area cited there is nothing to ask, so neither the
      // queue nor isRoomCurrent is needed.
      if (rooms.every((room) => room === null)) return write(records, tx)
      // A caller's transaction is committed by the caller, which could be after this write's turn
      // in the queue has ended; an area could then be deleted in between.
      if (tx) {
        throw new OrganizerValidationError(
          "importar tareas que citan un Área no admite una transacción externa",
        )
      }
      // The lookup and the write share one turn, so an area found here can't be deleted by another
      // queued write before the tasks are stored.
      return runRoomGuardedWrite(async () => {
        const missing = await findMissingRooms(rooms, isRoomCurrent)
        if (missing.size > 0 && !withoutMissingAreas) throw new OrganizerAreaMissingError()
        // Clears the area of tasks that cite a missing one and keeps the others as they are. This
        // point is reached with missing areas only if the caller agreed to it.
        const known = records.tasks.map((task) =>
          task.room_id !== null && missing.has(task.room_id) ? { ...task, room_id: null } : task,
        )
        return write({ ...records, tasks: known })
      })
    },

    startEmpty: (tx?: SqlTransaction): Promise<void> => scopeState.setLegacyChoice("empty", tx),
  }
}

/** Every received record was copied now or before, and each copy is there and in the ledger. */
function reconcile(
  { received, imported, skipped }: LegacyImportReport,
  before: Record<string, number>,
  after: Record<string, number>,
): void {
  for (const { items, kind, word } of KINDS) {
    // Growth of one count during the import; a name absent from the row counts as 0.
    const added = (name: string) => (after[name] ?? 0) - (before[name] ?? 0)
    const rows = added(items)
    const origins = added(`${kind}_origins`)
    const [r, i, s] = [received[items], imported[items], skipped[items]]
    // Three received with one already in the ledger gives r 3, i 2, s 1, and passes if both the
    // table and the ledger grew by 2.
    if (r === i + s && rows === i && origins === i) continue
    throw new OrganizerLegacyImportError(
      `recuentos no conciliados (${word}): recibidos ${r}, importados ${i}, omitidos ${s}, filas nuevas ${rows}, libro ${origins}`,
    )
  }
}
