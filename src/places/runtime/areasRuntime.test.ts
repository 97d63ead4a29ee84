import { beforeEach, expect, test, vi } from "vitest"
import { useAuthStore } from "@/core/session"
import { type SqlConnectionManager, sqliteConsistencyState } from "@/core/sqlite"
import { createTestConnections } from "@/core/sqlite/testing"
import {
  checkpointAreas,
  closeAreas,
  getAreasNativeHandles,
  getAreasRepositories,
  giveAreasBack,
  installAreasIdentityLifecycle,
  openAreasAtBoot,
  withholdAreas,
  writeBeforeAreasClose,
} from "./areasRuntime"
import type { AreasOpenEnv } from "./environment"
import { useAreasStatusStore } from "./status"

let sqlite: SqlConnectionManager

const signedIn = () => useAuthStore.getState().user?.id
const signIn = (id: string) => useAuthStore.setState({ user: { id, tenant_id: "t" } })

function openFor(uid: string, change: Partial<AreasOpenEnv> = {}) {
  signIn(uid)
  return openAreasAtBoot({
    target: "native",
    pluginAvailable: true,
    nativeSqlite: async () => sqlite,
    webSqlite: () => Promise.reject(new Error("not the browser")),
    ...change,
  })
}
const status = () => useAreasStatusStore.getState().status
const createRoom = async (name: string) =>
  (await getAreasRepositories())!.rooms.createRoom({ name, mode: "2d" })
const roomNames = async () => {
  const repos = await getAreasRepositories()
  return (await repos?.rooms.listRooms())?.map((room) => room.name)
}

beforeEach(async () => {
  vi.spyOn(console, "info").mockImplementation(() => {})
  vi.spyOn(console, "warn").mockImplementation(() => {})
  await closeAreas()
  sqlite = createTestConnections()
  sqliteConsistencyState.consistencyChecked = false
})

test("each user sees their own areas, also after the other has signed in", async () => {
  await openFor("u1")
  await createRoom("Tent of one")
  await closeAreas()
  expect(status()).toEqual({ kind: "closed" })
  expect(await getAreasRepositories()).toBeNull()

  await openFor("u2")
  expect(await roomNames()).toEqual([])
  await openFor("u1")
  expect(await roomNames()).toEqual(["Tent of one"])
})

test("a change of user while a database opens ends with the second user's", async () => {
  const nativeSqlite = async () => {
    if (signedIn() === "u1") signIn("u2")
    return sqlite
  }
  const opening = openFor("u1", { nativeSqlite })
  const asked = getAreasRepositories()
  await opening
  expect(await asked).not.toBeNull()
  expect((await getAreasNativeHandles())?.name).toBe("areas_7532")
  expect(status()).toEqual({ kind: "open" })
})

test("nothing opens while nobody is signed in", async () => {
  await openFor("u1")
  useAuthStore.setState({ user: null })
  await openAreasAtBoot()
  expect(status()).toEqual({ kind: "no-identity" })
  expect(await getAreasRepositories()).toBeNull()
})

test("opening again for the same user keeps the database and its device cache", async () => {
  await openFor("u1")
  const before = await getAreasRepositories()
  await openFor("u1")
  expect(await getAreasRepositories()).toBe(before)
})

test("a write under way when the database closes is finished first", async () => {
  await openFor("u1")
  const repos = (await getAreasRepositories())!
  const writing = repos.rooms.createRoom({ name: "Last one", mode: "2d" })
  await closeAreas()
  await writing
  await openFor("u1")
  expect(await roomNames()).toEqual(["Last one"])
})

test("a sign-out lets waiting edits be written first", async () => {
  signIn("u1")
  const stopFollowing = installAreasIdentityLifecycle()
  await openFor("u1")
  const stopWriting = writeBeforeAreasClose(() => void createRoom("Edited last"))
  useAuthStore.setState({ user: null })
  stopWriting()
  stopFollowing()
  expect(await getAreasRepositories()).toBeNull()
  await openFor("u1")
  expect(await roomNames()).toEqual(["Edited last"])
})

test("a database of a newer version is refused and left as it is", async () => {
  await openFor("u1")
  const name = (await getAreasNativeHandles())!.name
  const connection = await sqlite.retrieveConnection(name)
  await connection.run("INSERT INTO schema_migrations VALUES (9, 'later')", [])
  await closeAreas()
  for (let attempt = 0; attempt < 2; attempt++) {
    await openFor("u1")
    expect(status()).toEqual({
      kind: "blocked",
      reason: "schema-too-new",
      detail: "esquema local v9 > soportado v8",
    })
  }
  expect(await getAreasRepositories()).toBeNull()
})

test.each([
  ["native", "areas.unavailable_no_plugin"],
  ["desktop", "areas.unavailable_electron"],
] as const)("%s without SQLite says why", async (target, reasonKey) => {
  await openFor("u1", { target, pluginAvailable: false })
  expect(status()).toEqual({ kind: "unavailable", reasonKey })
})

test("another failure blocks, and the next attempt may succeed", async () => {
  const failing = { nativeSqlite: () => Promise.reject(new Error("disk full")) }
  await openFor("u1", failing)
  expect(status()).toMatchObject({ kind: "blocked", reason: "error", detail: "Error: disk full" })
  await checkpointAreas()
  await openFor("u1")
  expect(status()).toEqual({ kind: "open" })
})

test("withheld areas stay closed for their user until they are given back", async () => {
  await openFor("u1")
  await createRoom("Tent")
  const { closeConnection } = sqlite
  sqlite.closeConnection = () => Promise.reject(new Error("still busy"))
  await expect(withholdAreas()).rejects.toThrow("still busy")
  sqlite.closeConnection = closeConnection

  await openFor("u1")
  expect(status()).toEqual({ kind: "closed" })
  expect(await getAreasRepositories()).toBeNull()
  await openFor("u2")
  expect(await roomNames()).toEqual([])

  await giveAreasBack()
  await openFor("u1")
  expect(await roomNames()).toEqual(["Tent"])
})
