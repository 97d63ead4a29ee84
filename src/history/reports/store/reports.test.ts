import { beforeEach, expect, it } from "vitest"
import { createConnectionAdapter, createSqlExecutor, runMigrations } from "@/core/sqlite"
import { createTestConnections, openTestDatabase } from "@/core/sqlite/testing"
import type { ExpertReport } from "../model/report"
import { type ExpertScope, expertScopeFromUser, makeExpertScope } from "../model/scope"
import { EXPERT_MIGRATIONS } from "./migrations"
import { ExpertReportRepository } from "./repository"
import { withReportStore } from "./withReportStore"

const ana = makeExpertScope("ana", "tent-1")
const elsewhere = makeExpertScope("ana", "tent-2")

const report = (id: string, createdAt: string, scope: ExpertScope = ana) =>
  ({
    id,
    createdAt,
    scope,
    expertId: "period_summary",
    verdict: "ok",
    context: { areaId: null },
  }) as ExpertReport

let db = openTestDatabase()
beforeEach(async () => {
  db = openTestDatabase()
  await runMigrations(db, EXPERT_MIGRATIONS)
})
const ids = async (reports: ExpertReportRepository) => (await reports.list()).map(({ id }) => id)

it("keeps the newest 500 reports of a scope, and all of another", async () => {
  const own = new ExpertReportRepository(db, ana)
  const other = new ExpertReportRepository(db, elsewhere)
  await other.save(report("old", "2020", elsewhere))
  await own.save(report("a", "2025"))
  for (let index = 0; index < 500; index++) {
    await own.save(report(`b${String(index).padStart(3, "0")}`, "2025"))
  }
  const kept = await ids(own)
  expect(kept).toHaveLength(500)
  expect(kept[0]).toBe("b499")
  expect(kept).not.toContain("a")
  expect(await ids(other)).toEqual(["old"])
})

it("stores nothing of another scope, and nothing twice", async () => {
  const reports = new ExpertReportRepository(db, ana)
  await expect(reports.save(report("x", "2025", elsewhere))).rejects.toThrow(
    "EXPERTS_SCOPE_MISMATCH",
  )
  await reports.save(report("x", "2025"))
  await expect(reports.save(report("x", "2026"))).rejects.toThrow()
  expect((await reports.list()).map(({ createdAt }) => createdAt)).toEqual(["2025"])
  await reports.remove("x")
  expect(await reports.list()).toEqual([])
})

it("closes the database after each piece of work, also a failed one", async () => {
  const sqlite = createTestConnections()
  const store = {
    available: () => true,
    deps: async () => ({
      sqlite,
      native: true,
      makeExecutor: (connection: Parameters<typeof createConnectionAdapter>[0]) =>
        createSqlExecutor(createConnectionAdapter(connection)),
    }),
  }
  await withReportStore(ana, (reports) => reports.save(report("x", "2025")), store)
  await expect(withReportStore(ana, () => Promise.reject(new Error("no")), store)).rejects.toThrow(
    "no",
  )
  expect((await sqlite.isConnection("experts")).result).toBe(false)
  expect(await withReportStore(ana, ids, store)).toEqual(["x"])
  await expect(withReportStore(ana, ids, { ...store, available: () => false })).rejects.toThrow(
    "EXPERTS_LOCAL_UNAVAILABLE",
  )
})

it.each([
  ["u".repeat(128), true],
  ["u".repeat(129), false],
  [" ana", false],
  ["a\tb", false],
  ["", false],
  [undefined, false],
])("judges the owner %j", (id, expected) => {
  const user = { id, tenant_id: "tent-1" } as Parameters<typeof expertScopeFromUser>[0]
  expect(expertScopeFromUser(user) !== null).toBe(expected)
})
