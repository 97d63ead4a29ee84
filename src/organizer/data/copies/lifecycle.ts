/*
 * Exports, restores and retires the organizer data of one scope. A restore verifies the text,
 * sends its rows through a staging database, and then retires the live scope and writes the staged
 * rows in one transaction. Retiring accepts a copy only if it matches the data read in the
 * transaction that removes them. Both check the live data inside that transaction, because they
 * may have changed while the text was verified or staged.
 */
import type { SqlExecutor, SqlTransaction } from "@/core/sqlite"
import {
  findMissingRooms,
  IN_SCOPE,
  type IsRoomCurrent,
  type RecordsContext,
  reader,
  runRoomGuardedWrite,
  scopeIds,
} from "@/organizer/data/database"
import type {
  OrganizerReminder,
  RemindersRepository,
  ScopeStateRepository,
} from "@/organizer/data/records"
import { OrganizerAreaMissingError, OrganizerValidationError } from "@/organizer/data/scope"
import { bundleOf, type OrganizerExportBundle, verifyOrganizerExport } from "./exportFile"
import { type ExportTableName, forEachTable } from "./exportTables"
import { checkDatabaseIntegrity } from "./integrity"
import {
  holdSameData,
  type OrganizerSnapshot,
  readOrganizerSnapshot,
  writeOrganizerSnapshot,
} from "./snapshot"

class OrganizerRestoreError extends Error {
  override readonly name = "OrganizerRestoreError"
}

/** An empty database for one restore, deleted at its end. */
export type OpenStaging = () => Promise<{ exec: SqlExecutor; dispose(): Promise<void> }>

export interface RestoreOptions {
  replaceExisting?: boolean
  /** Restores what cites a missing area without its area, in place of refusing the whole. */
  withoutMissingAreas?: boolean
}

export interface OrganizerRestoreResult {
  rows: Record<ExportTableName, number>
  /**
   * Numbers that belonged to the replaced data; `reminders` below carry newly given ones.
   */
  cancelledReminderNativeIds: number[]
  reminders: OrganizerReminder[]
}

/**
 * An empty scope needs neither. With data, one of the two is required, and a text that is given
 * must be valid and current even if the loss is confirmed.
 */
export interface RetireOptions {
  verifiedExportText?: string
  confirmIrreversibleLoss?: boolean
}

interface LifecycleParts {
  scopeState: ScopeStateRepository
  reminders: RemindersRepository
  openStaging?: OpenStaging
  isRoomCurrent?: IsRoomCurrent
}

/**
 * Decides whether a scope holds data. `item_labels` and `legacy_origin` are not counted.
 */
const COUNTED = ["tasks", "events", "notes", "labels", "reminders", "preferences"] as const

export type OrganizerLifecycle = ReturnType<typeof createOrganizerLifecycle>

export function createOrganizerLifecycle(
  { db, scope, now }: RecordsContext,
  { scopeState, reminders, openStaging, isRoomCurrent }: LifecycleParts,
) {
  async function countTables(tx?: SqlTransaction) {
    // One statement with a subquery for each table, so all counts describe the same moment. The
    // scope's two ids are bound again for each of them: 6 tables take 12 values.
    const counts = COUNTED.map(
      (table) => `(SELECT count(*) FROM ${table} WHERE ${IN_SCOPE}) AS ${table}`,
    )
    const [row] = await reader(db, tx).all<Record<(typeof COUNTED)[number], number>>(
      `SELECT ${counts.join(", ")}`,
      COUNTED.flatMap(() => scopeIds(scope)),
    )
    // A SELECT without FROM gives exactly one row.
    return row!
  }

  async function countData(tx?: SqlTransaction): Promise<number> {
    return Object.values(await countTables(tx)).reduce((sum, count) => sum + count, 0)
  }

  async function checkReplacing(replaceExisting: boolean, tx?: SqlTransaction): Promise<void> {
    if (replaceExisting || (await countData(tx)) === 0) return
    throw new OrganizerValidationError(
      "el restore reemplazaría los datos actuales; falta confirmarlo",
    )
  }

  /** The live data are only touched with rows that another database took and gave back unchanged. */
  async function restoreVerified(
    openStaging: OpenStaging,
    verified: OrganizerSnapshot,
    replaceExisting: boolean,
  ): Promise<OrganizerRestoreResult> {
    // Refuses early, before a staging database is opened for nothing.
    await checkReplacing(replaceExisting)
    const staging = await openStaging()
    try {
      const staged = await throughStaging(staging.exec, verified)
      // The `await` keeps `finally` from disposing of staging before the transaction has ended.
      return await db.transaction(async (tx) => {
        // Repeated because data may have appeared while staging ran.
        await checkReplacing(replaceExisting, tx)
        // Has to come before the write, which refuses a scope that already exists.
        const { reminderNativeIds } = await scopeState.retire(tx)
        await writeOrganizerSnapshot(db, scope, staged, tx, { remapNativeIds: true })
        // Checked before the commit, so that a throw undoes the retiring together with the write.
        if (!(await checkDatabaseIntegrity(tx)).ok) {
          throw new OrganizerRestoreError("la base activa no supera la integridad tras el restore")
        }
        return {
          rows: forEachTable((table) => staged.tables[table].length),
          cancelledReminderNativeIds: reminderNativeIds,
          reminders: await reminders.list(tx),
        }
      })
    } finally {
      await staging.dispose()
    }
  }

  return {
    countData: () => countData(),
    countTables: () => countTables(),

    async exportData(): Promise<{ bundle: OrganizerExportBundle; text: string }> {
      // Rows and time are taken in one transaction; the hashing waits until it is over.
      const { snapshot, createdAt } = await db.transaction(async (tx) => ({
        snapshot: await readOrganizerSnapshot(db, scope, tx),
        createdAt: now(),
      }))
      const bundle = await bundleOf(snapshot, createdAt)
      return { bundle, text: JSON.stringify(bundle) }
    },

    async restoreData(
      text: string,
      { replaceExisting = false, withoutMissingAreas = false }: RestoreOptions = {},
    ): Promise<OrganizerRestoreResult> {
      if (!openStaging) {
        throw new OrganizerRestoreError("restore no disponible: falta la base de staging")
      }
      const verified = await verifyOrganizerExport(text, scope)
      const { tasks, events } = verified.tables
      // The default turns an absent `room_id` into null, so the test below sees a single kind of
      // "no area".
      const rooms = [...tasks, ...events].map(({ room_id = null }) => room_id)
      // Without any area link nothing has to be looked up, so such a copy can be restored even
      // while the areas are unknown.
      if (rooms.every((room) => room === null)) {
        return restoreVerified(openStaging, verified, replaceExisting)
      }
      return runRoomGuardedWrite(async () => {
        const missing = await findMissingRooms(rooms, isRoomCurrent)
        if (missing.size > 0 && !withoutMissingAreas) throw new OrganizerAreaMissingError()
        return restoreVerified(openStaging, withoutAreas(verified, missing), replaceExisting)
      })
    },

    async retireData({
      verifiedExportText,
      confirmIrreversibleLoss = false,
    }: RetireOptions): Promise<{ reminderNativeIds: number[] }> {
      // Verified outside the transaction, as it needs only the text; the comparison with the live
      // data happens inside.
      const kept =
        verifiedExportText === undefined
          ? null
          : await verifyOrganizerExport(verifiedExportText, scope)
      return db.transaction(async (tx) => {
        if ((await countData(tx)) > 0) {
          if (!kept && !confirmIrreversibleLoss) {
            throw new OrganizerValidationError(
              "retirar con datos exige un export verificable o confirmar la pérdida irreversible",
            )
          }
          if (kept && !(await holdSameData(kept, await readOrganizerSnapshot(db, scope, tx)))) {
            throw new OrganizerValidationError(
              "el export ya no corresponde al estado actual; vuelve a exportar",
            )
          }
        }
        return scopeState.retire(tx)
      })
    },
  }
}

async function throughStaging(
  staging: SqlExecutor,
  verified: OrganizerSnapshot,
): Promise<OrganizerSnapshot> {
  // Keeps the reminder numbers of the copy, unlike the live write: with new ones the digests below
  // could not match.
  await writeOrganizerSnapshot(staging, verified.scope, verified)
  if (!(await checkDatabaseIntegrity(staging)).ok) {
    throw new OrganizerRestoreError("el staging no supera la comprobación de integridad")
  }
  const staged = await readOrganizerSnapshot(staging, verified.scope)
  // Catches what the digests in the file can't: members that are no column are not written, and
  // rows come back in the order of `orderBy`.
  if (!(await holdSameData(staged, verified))) {
    throw new OrganizerRestoreError("el staging no contiene lo mismo que el paquete verificado")
  }
  return staged
}

/**
 * Works on copies of the affected rows. Staging is then compared with this result and not with the
 * file, whose digests no longer fit once a link is cleared.
 */
function withoutAreas(
  snapshot: OrganizerSnapshot,
  missing: ReadonlySet<unknown>,
): OrganizerSnapshot {
  if (missing.size === 0) return snapshot
  const clear = (row: Record<string, unknown>) =>
    missing.has(row.room_id) ? { ...row, room_id: null } : row
  const { tasks, events } = snapshot.tables
  return {
    ...snapshot,
    tables: { ...snapshot.tables, tasks: tasks.map(clear), events: events.map(clear) },
  }
}
