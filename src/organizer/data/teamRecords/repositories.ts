import type { SqlTransaction } from "@/core/sqlite"
import type { RecordsContext } from "@/organizer/data/database"
import { createTeamCacheRepository } from "./cache"
import { createTeamConflictsRepository } from "./conflicts"
import { createTeamLinksRepository } from "./links"
import { createTeamOutboxRepository } from "./outbox"
import { createTeamStateRepository, isTeamOn } from "./state"

export type WhileActive<T> = { ok: true; value: T } | { ok: false }

export type TeamRepositories = ReturnType<typeof createTeamRepositories>

export function createTeamRepositories(context: RecordsContext) {
  const state = createTeamStateRepository(context)
  return {
    state,
    links: createTeamLinksRepository(context),
    outbox: createTeamOutboxRepository(context),
    cache: createTeamCacheRepository(context),
    conflicts: createTeamConflictsRepository(context),

    /** Does nothing when sharing was stopped, or stopped and started, since the work was planned. */
    whileActive: <T>(
      transitionId: string,
      work: (tx: SqlTransaction) => Promise<T>,
    ): Promise<WhileActive<T>> =>
      context.db.transaction(async (tx) => {
        const now = await state.read(tx)
        if (!isTeamOn(now) || now.transitionId !== transitionId) return { ok: false }
        return { ok: true, value: await work(tx) }
      }),
  }
}
