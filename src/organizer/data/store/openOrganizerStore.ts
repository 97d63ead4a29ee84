/*
 * Opens the store of one scope: it checks the ids and the identity check, wraps the executor in a
 * guard and builds the repositories on one shared context. The scope's state is ensured in the
 * database before the other repositories are made. The lifecycle and the legacy importer work with
 * the same repository instances that the store exposes.
 */
import type { SqlExecutor, SqlTransaction } from "@/core/sqlite"
import {
  createOrganizerLifecycle,
  type OpenStaging,
  type OrganizerLifecycle,
} from "@/organizer/data/copies"
import { guardExecutor, type IsRoomCurrent, type RecordsContext } from "@/organizer/data/database"
import { createLegacyImporter, type LegacyImporter } from "@/organizer/data/legacy"
import {
  createEventsRepository,
  createLabelsRepository,
  createNotesRepository,
  createPreferencesRepository,
  createRemindersRepository,
  createScopeStateRepository,
  createTasksRepository,
  type EventsRepository,
  type LabelsRepository,
  type NotesRepository,
  type PreferencesRepository,
  type RemindersRepository,
  type ScopeStateRepository,
  type TasksRepository,
} from "@/organizer/data/records"
import {
  type CanonicalInstant,
  makeOrganizerScope,
  nowInstant,
  type OrganizerScope,
  OrganizerScopeError,
} from "@/organizer/data/scope"
import { createTeamRepositories, type TeamRepositories } from "@/organizer/data/teamRecords"

export interface OrganizerStoreOptions {
  /** True while the signed-in user is still the one of this scope. */
  isCurrent: () => boolean
  /** Without it nothing can be restored. */
  openStaging?: OpenStaging
  /** Without it nothing that cites an area can be written. */
  isRoomCurrent?: IsRoomCurrent
  uuid?: () => string
  now?: () => CanonicalInstant
}

/** Everything of one scope. It refuses every call once another user is signed in. */
export interface OrganizerStore {
  scope: OrganizerScope
  isCurrent: () => boolean
  /** Reads and writes given this transaction see and keep one state. */
  transaction<T>(work: (tx: SqlTransaction) => Promise<T>): Promise<T>
  scopeState: ScopeStateRepository
  tasks: TasksRepository
  events: EventsRepository
  notes: NotesRepository
  labels: LabelsRepository
  reminders: RemindersRepository
  preferences: PreferencesRepository
  lifecycle: OrganizerLifecycle
  legacy: LegacyImporter
  /** What is shared with the team. */
  team: TeamRepositories
}

export async function openOrganizerStore(
  executor: SqlExecutor,
  { principalId, workspaceId }: OrganizerScope,
  options: OrganizerStoreOptions,
): Promise<OrganizerStore> {
  // The ids are checked anew, because the type alone doesn't prove that the caller used the
  // factory. The frozen copy made here is what goes into the context.
  const scope = makeOrganizerScope(principalId, workspaceId)
  const { isCurrent, openStaging, isRoomCurrent } = options
  // Tested at run time too, since the guard has nothing to ask without it. It throws before the
  // database is touched.
  if (typeof isCurrent !== "function") {
    throw new OrganizerScopeError("falta la comprobación de identidad vigente (isCurrent)")
  }
  // The repositories share this one context, and with it the guarded executor, the id source and
  // the clock. The raw executor goes no further than the guard.
  const context: RecordsContext = {
    db: guardExecutor(executor, isCurrent),
    scope,
    uuid: options.uuid ?? (() => crypto.randomUUID()),
    now: options.now ?? nowInstant,
  }
  const scopeState = createScopeStateRepository(context)
  // Awaited before anything is returned, so a failure here rejects the opening and no half-built
  // store gets out.
  await scopeState.ensure()

  const tasks = createTasksRepository(context)
  const notes = createNotesRepository(context)
  const reminders = createRemindersRepository(context)
  // The transaction function is handed on apart from its executor, so it must not rely on `this`
  // being that executor.
  return {
    scope,
    isCurrent,
    transaction: context.db.transaction,
    scopeState,
    tasks,
    events: createEventsRepository(context),
    notes,
    labels: createLabelsRepository(context),
    reminders,
    preferences: createPreferencesRepository(context),
    lifecycle: createOrganizerLifecycle(context, {
      scopeState,
      reminders,
      openStaging,
      isRoomCurrent,
    }),
    legacy: createLegacyImporter(context, { scopeState, tasks, notes, isRoomCurrent }),
    team: createTeamRepositories(context),
  }
}
