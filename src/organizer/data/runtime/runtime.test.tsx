/*
 * Exercises the runtime from sign-in to screen: opening a store for the current user, reading and
 * writing through the hooks, and hearing of changes from other windows. Only `openDatabase` is
 * mocked, so stores, versions and hooks run their real code. Each test starts signed out with a
 * new database, and has to sign in and open before it can read or write.
 */
import { act, renderHook, waitFor } from "@testing-library/react"
import { beforeEach, expect, test, vi } from "vitest"
import { otherWindows } from "@/core/platform"
import { useAuthStore } from "@/core/session"
import { SchemaTooNewError, type SqlExecutor } from "@/core/sqlite"
import type { OrganizerStore } from "@/organizer/data/store"
import { openTestOrganizer, openTestOrganizerDatabase } from "@/organizer/data/store/testing"
import { migrateLegacyOrganizerPrefs } from "./legacySettings"
import { closeOrganizerDatabase, openOrganizerDatabase } from "./openDatabase"
import {
  getOpenOrganizer,
  installRealOrganizerIdentity,
  openRealOrganizer,
  useOrganizerStatusStore,
} from "./openOrganizer"
import { useOrganizerMutation } from "./useOrganizerMutation"
import { useOrganizerQuery } from "./useOrganizerQuery"
import { bumpOrganizerVersion, useOrganizerVersionStore } from "./version"

// A real database in memory stands in for the one of the host.
vi.mock("./openDatabase")

let db: SqlExecutor

/**
 * Only changes the session; the store follows when `open` is called, or by itself once the
 * identity is installed.
 */
const signIn = (id: string | null) =>
  act(() => useAuthStore.setState({ user: id ? { id, tenant_id: "greenhouse" } : null }))
const open = () => act(openRealOrganizer)
const status = () => useOrganizerStatusStore.getState().status
/**
 * Defined once outside the components, so every reader in these tests runs the same query.
 */
const titles = async (store: OrganizerStore) =>
  (await store.notes.list()).map(({ content }) => content)

beforeEach(async () => {
  vi.spyOn(console, "warn").mockImplementation(() => undefined)
  db = await openTestOrganizerDatabase()
  vi.mocked(closeOrganizerDatabase).mockResolvedValue(undefined)
  // Every opening within a test uses the same `db`, so the users share one database and only their
  // scope keeps them apart.
  vi.mocked(openOrganizerDatabase).mockImplementation(
    async (scope, isCurrent) => (await openTestOrganizer({ isCurrent }, scope, db)).store,
  )
  // Opening while signed out makes the module-wide store let go of what the previous test left
  // open.
  signIn(null)
  await open()
})

test("a change of user never shows the last one's data", async () => {
  signIn("ana")
  await open()
  await (await getOpenOrganizer())!.notes.create({ content: "hers" })
  // Collects the data of each render, so that even a brief glimpse of the wrong user's notes is
  // caught.
  const seen: string[][] = []
  const { result } = renderHook(() => {
    const read = useOrganizerQuery("notes", titles, ["nothing read"])
    seen.push(read.data)
    return read
  })
  await waitFor(() => expect(result.current).toMatchObject({ data: ["hers"], known: true }))

  // Forgets the renders made for the first user, where her note was rightly shown.
  seen.length = 0
  signIn("ben")
  // Checked before the new store is opened: the old answer has to vanish with the sign-in itself.
  expect(result.current).toMatchObject({ data: ["nothing read"], known: false })
  await open()
  await waitFor(() => expect(result.current).toMatchObject({ data: [], known: true }))
  expect(seen.flat()).not.toContain("hers")
})

test("a write is seen by every reader, and a failed read isn't an empty one", async () => {
  signIn("ana")
  await open()
  const { result } = renderHook(() => ({
    read: useOrganizerQuery("notes", titles, []),
    write: useOrganizerMutation((store, content: string) => store.notes.create({ content })),
  }))
  // The mutation resolves after the readers have shown their new answers, so the next line needs
  // no `waitFor`.
  await act(() => result.current.write.mutateAsync("EC 1.4"))
  expect(result.current.read.data).toEqual(["EC 1.4"])

  // Renaming the table makes the next read fail. The hook then returns to its initial value with
  // `known` false, which tells the failure from an empty list.
  await db.run("ALTER TABLE notes RENAME TO lost")
  await act(bumpOrganizerVersion)
  await waitFor(() =>
    expect(result.current.read).toMatchObject({ data: [], known: false, error: expect.any(Error) }),
  )
})

test("a second press on a button is the same change, and the next one its own", async () => {
  signIn("ana")
  await open()
  const create = (store: OrganizerStore, content: string) => store.notes.create({ content })
  const { result } = renderHook(() => ({
    read: useOrganizerQuery("notes", titles, []),
    button: useOrganizerMutation(create, { once: true }),
  }))
  // The first round presses twice while the change is running and gets one note; the second
  // presses once after it has ended and gets another. Three presses make two notes.
  for (const presses of [2, 1]) {
    await act(async () => {
      const { mutateAsync } = result.current.button
      await Promise.all(Array.from({ length: presses }, () => mutateAsync("water")))
    })
  }
  expect(result.current.read.data).toEqual(["water", "water"])
})

test("what another window writes is read at once", async () => {
  signIn("ana")
  await open()
  const stop = installRealOrganizerIdentity()
  const { result } = renderHook(() => useOrganizerQuery("notes", titles, []))
  // Waits for the first read, so that the note can only appear through the message sent below.
  await waitFor(() => expect(result.current.known).toBe(true))
  // Writing straight to the store skips the version bump, as a write in another window would.
  await (await getOpenOrganizer())!.notes.create({ content: "from the tablet" })
  otherWindows<null>("caldrimo-organizer-changed").tell(null)
  await waitFor(() => expect(result.current.data).toEqual(["from the tablet"]))
  stop()
})

test("a write without an open organizer tells so and changes nothing", async () => {
  const onError = vi.fn()
  // The missing store is noticed before the write begins, so the version must not rise and no
  // reader is asked again.
  const before = useOrganizerVersionStore.getState().version
  const { result } = renderHook(() => useOrganizerMutation(async () => "done", { onError }))
  await act(async () => result.current.mutate(undefined))
  await waitFor(() => expect(result.current.isPending).toBe(false))
  expect(onError).toHaveBeenCalledWith(new Error("el Organizer local no está abierto"))
  expect(useOrganizerVersionStore.getState().version).toBe(before)
})

test("the status tells why nothing is open", async () => {
  signIn("ana")
  for (const [failure, reason] of [
    [new SchemaTooNewError(3, 2), "schema-too-new"],
    [new Error("disk full"), "error"],
  ] as const) {
    // Rejects a single opening; the one after the loop falls back to the working mock of
    // `beforeEach`.
    vi.mocked(openOrganizerDatabase).mockRejectedValueOnce(failure)
    await open()
    expect(status()).toMatchObject({ kind: "blocked", reason })
  }
  await open()
  expect(status()).toMatchObject({ kind: "open" })
  // A user without a tenant yields no scope, which counts as having no identity and not as a
  // failure.
  act(() => useAuthStore.setState({ user: { id: "ana", tenant_id: "" } }))
  await open()
  expect(status()).toEqual({ kind: "no-identity" })
  expect(await getOpenOrganizer()).toBeNull()
})

test("two settings of earlier versions move into the database once", async () => {
  const { store } = await openTestOrganizer()
  // The first pair is accepted. In the second, 51 and 45 are refused, and in the third "abc"
  // becomes NaN and the empty text 0, so 12 and 30 stay.
  for (const [columns, days, expected] of [
    ["12", "30", { column_count: 12, arc_days: 30 }],
    ["51", "45", { column_count: 12, arc_days: 30 }],
    ["abc", "", { column_count: 12, arc_days: 30 }],
  ] as const) {
    localStorage.setItem("caldrimo.organizer.columnCount", columns)
    localStorage.setItem("caldrimo.organizer.arcDays", days)
    await migrateLegacyOrganizerPrefs(store.preferences)
    expect(await store.preferences.getAll()).toMatchObject(expected)
    // The keys disappear in all three rounds, whether or not their values were accepted.
    expect(localStorage.getItem("caldrimo.organizer.columnCount")).toBeNull()
    expect(localStorage.getItem("caldrimo.organizer.arcDays")).toBeNull()
  }
})
