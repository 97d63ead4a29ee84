/*
 * Opens real stores on migrated test databases, with two ready scopes in one workspace, so that
 * the principal alone tells them apart.
 */
import { runMigrations, type SqlExecutor } from "@/core/sqlite"
import { openTestDatabase } from "@/core/sqlite/testing"
import { ORGANIZER_MIGRATIONS } from "@/organizer/data/database"
import { makeOrganizerScope, toCanonicalInstant } from "@/organizer/data/scope"
import { type OrganizerStoreOptions, openOrganizerStore } from "./openOrganizerStore"

export const ANA = makeOrganizerScope("ana", "greenhouse")
export const BEN = makeOrganizerScope("ben", "greenhouse")

export async function openTestOrganizerDatabase(): Promise<SqlExecutor> {
  const db = openTestDatabase()
  await runMigrations(db, ORGANIZER_MIGRATIONS)
  return db
}

/** A real store whose clock advances a second at every look. */
export async function openTestOrganizer(
  options: Partial<OrganizerStoreOptions> = {},
  scope = ANA,
  database?: SqlExecutor,
) {
  const db = database ?? (await openTestOrganizerDatabase())
  // Counted for each store, so two stores on one database both start at 00:00:01 and can give
  // equal times.
  let second = 0
  // The caller's options are spread last, so a test can replace any of these defaults, such as
  // isCurrent.
  const store = await openOrganizerStore(db, scope, {
    isCurrent: () => true,
    openStaging: async () => ({
      exec: await openTestOrganizerDatabase(),
      dispose: async () => undefined,
    }),
    now() {
      second += 1
      return toCanonicalInstant(new Date(Date.UTC(2026, 0, 1, 0, 0, second)))
    },
    ...options,
  })
  return { db, store }
}
