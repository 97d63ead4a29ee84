import { openTestDatabase } from "@/core/sqlite/testing"
import { createAreasRepositories } from "./repositories"

/** Repositories over a real database in memory, whose clock advances a second at every look. */
export async function openTestAreas() {
  const db = openTestDatabase()
  let second = 0
  const repositories = await createAreasRepositories(db, {
    uuid: () => crypto.randomUUID(),
    now: () => {
      second += 1
      return new Date(Date.UTC(2026, 0, 1, 0, 0, second)).toISOString()
    },
  })
  return { db, ...repositories }
}
