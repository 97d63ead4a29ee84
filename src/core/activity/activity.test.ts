import { beforeEach, describe, expect, it, vi } from "vitest"
import type { SignedInIdentity } from "@/core/session"
import { runMigrations, type SqlExecutor } from "@/core/sqlite"
import { openTestDatabase } from "@/core/sqlite/testing"
import { ACTIVITY_MIGRATIONS } from "./database"
import { isActivityKept, recordActivity, registerActivityRecorder } from "./recorder"
import { ActivityRepository } from "./repository"
import { ActivityService } from "./service"

const ANA = { tenantId: "greenhouse", userId: "ana" }
const BEN = { tenantId: "greenhouse", userId: "ben" }
const NOON = new Date("2026-03-01T12:00:00Z")

let db: SqlExecutor
beforeEach(async () => {
  db = openTestDatabase()
  await runMigrations(db, ACTIVITY_MIGRATIONS)
  vi.spyOn(console, "warn").mockImplementation(() => undefined)
})

const repositoryOf = (identity: SignedInIdentity, isCurrent = () => true) =>
  new ActivityRepository(db, identity, isCurrent, () => NOON)

const touched = (controlId: string) => ({ eventType: "control_touched", controlId }) as const

describe("ActivityRepository", () => {
  it("pages through events of one moment without repeating or skipping any", async () => {
    const log = repositoryOf(ANA)
    await log.record(["a", "b", "c", "d", "e"].map(touched))
    const seen: (string | null)[] = []
    let page = await log.list({ limit: 2 })
    while (page.length > 0) {
      seen.push(...page.map((record) => record.control_id))
      const last = page.at(-1)!
      page = await log.list({ limit: 2, before: { occurredAt: last.occurred_at, id: last.id } })
    }
    expect(seen).toEqual(["e", "d", "c", "b", "a"])
  })

  it("tells an absent filter from one for missing ids", async () => {
    const log = repositoryOf(ANA)
    await log.record([
      { eventType: "screen_viewed", screenId: "rooms" },
      { eventType: "control_touched", deviceId: "fan", controlId: "speed" },
    ])
    expect(await log.list()).toHaveLength(2)
    expect(await log.list({ deviceId: null })).toMatchObject([{ screen_id: "rooms" }])
    expect(await log.list({ deviceId: "fan" })).toMatchObject([{ control_id: "speed" }])
    expect(await log.listFilterOptions()).toEqual({
      screenIds: ["rooms"],
      deviceIds: ["fan"],
      controlIds: ["speed"],
    })
  })

  it("stores nothing of a batch when the identity changes in its middle", async () => {
    const answers = [true, true, false]
    const log = repositoryOf(ANA, () => answers.shift() ?? false)
    await expect(log.record([touched("a"), touched("b")])).rejects.toThrow("identity changed")
    expect(await repositoryOf(ANA).list()).toEqual([])
  })

  it.each([0, 101, 2.5])("refuses a page of %s records", async (limit) => {
    await expect(repositoryOf(ANA).list({ limit })).rejects.toBeInstanceOf(RangeError)
  })
})

describe("ActivityService", () => {
  it("shows each user only what is theirs and drops events of a user who left", async () => {
    let identity: SignedInIdentity | null = ANA
    const close = vi.fn(async () => undefined)
    const service = new ActivityService({
      identity: () => identity,
      open: async (opened, isCurrent) => repositoryOf(opened, isCurrent),
      close,
    })
    await service.record([touched("hers")], ANA)
    identity = BEN
    await service.record([touched("late")], ANA)
    expect(await service.list()).toEqual([])
    expect(close).toHaveBeenCalledTimes(1)
    identity = ANA
    expect(await service.list()).toMatchObject([{ control_id: "hers" }])
    identity = null
    expect(await service.list()).toEqual([])
  })

  it("tells readers why the log can't open, and tries again next time", async () => {
    const open = vi.fn().mockRejectedValueOnce(new Error("no disk"))
    open.mockImplementation(async (identity) => repositoryOf(identity))
    const service = new ActivityService({ identity: () => ANA, open, close: async () => undefined })
    await service.record([touched("lost")])
    open.mockRejectedValueOnce(new Error("still no disk"))
    await expect(service.list()).rejects.toThrow("still no disk")
    await expect(service.list()).resolves.toEqual([])
  })
})

describe("recordActivity", () => {
  it("keeps a newer recorder when an older one is removed, and never fails its caller", async () => {
    const removeFirst = registerActivityRecorder(vi.fn())
    const second = vi.fn(() => {
      throw new Error("at once")
    })
    const removeSecond = registerActivityRecorder(second)
    removeFirst()
    await expect(recordActivity([touched("a")])).resolves.toBeUndefined()
    expect(second).toHaveBeenCalledWith([touched("a")])
    expect(isActivityKept()).toBe(false)
    removeSecond()
    await recordActivity([touched("b")])
    expect(second).toHaveBeenCalledTimes(1)
  })
})
