import { beforeEach, describe, expect, it, vi } from "vitest"
import { useAuthStore } from "@/core/session"
import type { ScheduledNotification } from "@/organizer/data/notifications"
import { bumpOrganizerVersion, useOrganizerStatusStore } from "@/organizer/data/runtime"
import type { OrganizerStore } from "@/organizer/data/store"
import { ANA, openTestOrganizer } from "@/organizer/data/store/testing"
import { type RemindersEnv, syncReminders } from "./reminderPass"
import { useRemindersRevokedStore } from "./revoked"
import { installRemindersScheduler, setOrganizerReminders } from "./scheduler"

const BASE = 1_000_000_000
const NOW = new Date("2026-03-01T08:00:00Z")
const later = (minutes: number) => new Date(NOW.getTime() + minutes * 60_000)

let current: boolean
let store: OrganizerStore
/** What the phone holds, with a notification of the rest of the app. */
let pending: Map<number, ScheduledNotification | null>
let permission: "granted" | "denied" | "prompt"
let asked: "granted" | "denied"
let env: RemindersEnv

beforeEach(async () => {
  vi.spyOn(console, "warn").mockImplementation(() => undefined)
  current = true
  permission = "granted"
  pending = new Map([[BASE, null]])
  ;({ store } = await openTestOrganizer({ isCurrent: () => current }))
  useRemindersRevokedStore.getState().setRevoked(false)
  env = {
    port: () => ({
      permission: async () => permission,
      async requestPermission() {
        permission = asked
        return asked
      },
      async schedule(items) {
        for (const item of items) pending.set(item.id, item)
      },
      async cancel(ids) {
        for (const id of ids) pending.delete(id)
      },
      pendingIds: async () => [...pending.keys()],
    }),
    ensureChannel: async () => undefined,
    repos: async () => store,
    text: (title) => ({ title: "Reminder", body: title ?? "Something is due" }),
    now: () => NOW,
    onResume: () => () => undefined,
  }
})

const addTask = (name: string, due_at: Date) =>
  store.tasks.create({ name, description: "-", due_at })
const shown = () => [...pending.values()].flatMap((item) => (item ? [item] : []))

describe("the phone's notifications", () => {
  it("follow the open items, without their titles unless asked for", async () => {
    const task = await addTask("Water", later(60))
    await addTask("Too late", later(-1))
    await store.events.create({ description: "Harvest", starts_at: later(30) })
    expect(await setOrganizerReminders(true, env)).toBe("enabled")
    expect(shown().map(({ body, at }) => [body, at])).toEqual([
      ["Something is due", later(30)],
      ["Something is due", later(60)],
    ])

    await store.preferences.set("reminders_show_title", true)
    await store.tasks.update(task.id, { due_at: later(90) })
    await syncReminders(env)
    expect(shown().map(({ body }) => body)).toEqual(["Harvest", "Water"])
    await store.tasks.update(task.id, { completed: true })
    await syncReminders(env)
    expect(shown().map(({ body }) => body)).toEqual(["Harvest"])

    expect(await setOrganizerReminders(false, env)).toBe("disabled")
    expect([...pending.keys()]).toEqual([BASE])
  })

  it("are the soonest 400, and the next ones follow as time passes", async () => {
    await store.transaction(async (tx) => {
      for (let minute = 405; minute > 0; minute--) {
        const due_at = later(minute)
        await store.tasks.create({ name: "Water", description: "-", due_at }, tx)
      }
    })
    await setOrganizerReminders(true, env)
    expect(shown()).toHaveLength(400)
    expect(shown().at(-1)?.at).toEqual(later(400))
    await syncReminders({ ...env, now: () => later(3) })
    expect(shown().at(-1)?.at).toEqual(later(403))
  })

  it("come back after a start with the clock ahead, but none is shown twice", async () => {
    const day = 24 * 60
    const created_at = later(-day)
    for (const minutes of [-10, 90, day]) {
      const due_at = later(minutes)
      await store.tasks.create({ name: "Spray", description: "-", due_at, created_at })
    }
    await setOrganizerReminders(true, env)
    const passAt = async (minutes: number) => {
      await syncReminders({ ...env, now: () => later(minutes) })
      return shown().map(({ at }) => at)
    }
    await passAt(2 * day)
    expect(await passAt(2 * day)).toEqual([])
    expect(await passAt(1)).toEqual([later(90), later(day)])

    // Shown at its time, before the phone corrected its clock by a minute.
    await passAt(90)
    expect(await passAt(89)).toEqual([later(day)])
    // A clock that starts in a former year, as after an empty battery.
    expect(await passAt(-400 * day)).toEqual([later(day)])
  })

  it("stay with a phone that shows them late, however often the app comes back", async () => {
    await addTask("Water", later(60))
    await setOrganizerReminders(true, env)
    for (const minutes of [61, 62]) await syncReminders({ ...env, now: () => later(minutes) })
    expect(shown()).toHaveLength(1)
  })

  it("aren't scheduled for a user who has just left", async () => {
    await addTask("Water", later(60))
    await store.preferences.set("reminders_enabled", true)
    const port = env.port()!
    // The last look at the phone before scheduling.
    const cancel: typeof port.cancel = async (ids) => {
      await port.cancel(ids)
      current = false
    }
    await syncReminders({ ...env, port: () => ({ ...port, cancel }) })
    expect(shown()).toEqual([])
  })
})

it.each([
  ["denied", "permission-denied", false],
  ["granted", "enabled", true],
] as const)("a permission that is %s when asked for", async (answer, result, enabled) => {
  permission = "prompt"
  asked = answer
  expect(await setOrganizerReminders(true, env)).toBe(result)
  expect(await store.preferences.get("reminders_enabled")).toBe(enabled)
})

it("tells when the phone doesn't take the reminders, and leaves them off", async () => {
  await addTask("Water", later(60))
  const schedule = () => Promise.reject(new Error("too many alarms"))
  const failing = { ...env, port: () => ({ ...env.port()!, schedule }) }
  await expect(setOrganizerReminders(true, failing)).rejects.toThrow("too many alarms")
  expect(await store.preferences.get("reminders_enabled")).toBe(false)
})

it("isn't misled by a change that is then taken back", async () => {
  await addTask("Water", later(60))
  await setOrganizerReminders(true, env)
  let pass: Promise<unknown> | undefined
  const restoring = store.transaction(async (tx) => {
    await store.scopeState.retire(tx)
    pass = syncReminders(env)
    await new Promise((resolve) => setTimeout(resolve, 10))
    throw new Error("the copy is damaged")
  })
  await expect(restoring).rejects.toThrow("damaged")
  await pass
  expect(shown()).toHaveLength(1)
})

it("turns reminders off when the phone took the permission away", async () => {
  await addTask("Water", later(60))
  await setOrganizerReminders(true, env)
  permission = "denied"
  await syncReminders(env)
  expect(shown()).toEqual([])
  expect(await store.preferences.get("reminders_enabled")).toBe(false)
  expect(useRemindersRevokedStore.getState().revoked).toBe(true)
})

it("runs once more for any number of changes during a pass", async () => {
  const repos = vi.fn(env.repos)
  useOrganizerStatusStore.setState({ status: { kind: "open", owner: ANA } })
  const stop = installRemindersScheduler({ ...env, repos })
  for (let change = 0; change < 3; change++) bumpOrganizerVersion()
  await syncReminders(env)
  expect(repos).toHaveBeenCalledTimes(2)
  stop()
  bumpOrganizerVersion()
  await syncReminders(env)
  expect(repos).toHaveBeenCalledTimes(2)
})

it("cancels what is left of a user whose organizer never opened", async () => {
  const port = env.port()!
  await port.schedule([{ id: BASE + 1, title: "Reminder", body: "Water", at: later(60) }])
  useAuthStore.getState().logout()
  useOrganizerStatusStore.setState({ status: { kind: "closed" } })
  const stop = installRemindersScheduler({ ...env, repos: async () => null })
  await vi.waitFor(() => expect([...pending.keys()]).toEqual([BASE]))
  stop()
})
