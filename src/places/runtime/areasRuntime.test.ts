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

const environment = (uid: string | null, change: Partial<AreasOpenEnv> = {}): AreasOpenEnv => ({
  target: "native",
  pluginAvailable: true,
  uid,
  nativeSqlite: async () => sqlite,
  webSqlite: () => Promise.reject(new Error("not the browser")),
  ...change,
})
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
  await openAreasAtBoot(environment("u1"))
  await createRoom("Tent of one")
  await closeAreas()
  expect(status()).toEqual({ kind: "closed" })
  expect(await getAreasRepositories()).toBeNull()

  await openAreasAtBoot(environment("u2"))
  expect(await roomNames()).toEqual([])
  await openAreasAtBoot(environment("u1"))
  expect(await roomNames()).toEqual(["Tent of one"])
})

test("a change of user while a database opens ends with the second user's", async () => {
  const first = openAreasAtBoot(environment("u1"))
  const firstRepositories = getAreasRepositories()
  const second = openAreasAtBoot(environment("u2"))
  await Promise.all([first, second])
  expect(await firstRepositories).not.toBeNull()
  expect((await getAreasNativeHandles())?.name).toBe("areas_7532")
  expect(status()).toEqual({ kind: "open" })
})

test("the environment is read at the call, not when its turn comes", async () => {
  useAuthStore.setState({ user: null })
  const opening = openAreasAtBoot()
  useAuthStore.setState({ user: { id: "u1", tenant_id: "t" } })
  await opening
  expect(status()).toEqual({ kind: "no-identity" })
})

test("opening again for the same user keeps the database and its device cache", async () => {
  await openAreasAtBoot(environment("u1"))
  const before = await getAreasRepositories()
  await openAreasAtBoot(environment("u1"))
  expect(await getAreasRepositories()).toBe(before)
})

test("a write under way when the database closes is finished first", async () => {
  await openAreasAtBoot(environment("u1"))
  const repos = (await getAreasRepositories())!
  const writing = repos.rooms.createRoom({ name: "Last one", mode: "2d" })
  await closeAreas()
  await writing
  await openAreasAtBoot(environment("u1"))
  expect(await roomNames()).toEqual(["Last one"])
})

test("a sign-out lets waiting edits be written first", async () => {
  useAuthStore.setState({ user: { id: "u1", tenant_id: "t" } })
  const stopFollowing = installAreasIdentityLifecycle()
  await openAreasAtBoot(environment("u1"))
  const stopWriting = writeBeforeAreasClose(() => void createRoom("Edited last"))
  useAuthStore.setState({ user: null })
  stopWriting()
  stopFollowing()
  expect(await getAreasRepositories()).toBeNull()
  await openAreasAtBoot(environment("u1"))
  expect(await roomNames()).toEqual(["Edited last"])
})

test("a database of a newer version is refused and left as it is", async () => {
  await openAreasAtBoot(environment("u1"))
  const name = (await getAreasNativeHandles())!.name
  const connection = await sqlite.retrieveConnection(name)
  await connection.run("INSERT INTO schema_migrations VALUES (9, 'later')", [])
  await closeAreas()
  for (let attempt = 0; attempt < 2; attempt++) {
    await openAreasAtBoot(environment("u1"))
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
  await openAreasAtBoot(environment("u1", { target, pluginAvailable: false }))
  expect(status()).toEqual({ kind: "unavailable", reasonKey })
})

test("another failure blocks, and the next attempt may succeed", async () => {
  const failing = { nativeSqlite: () => Promise.reject(new Error("disk full")) }
  await openAreasAtBoot(environment("u1", failing))
  expect(status()).toMatchObject({ kind: "blocked", reason: "error", detail: "Error: disk full" })
  await checkpointAreas()
  await openAreasAtBoot(environment("u1"))
  expect(status()).toEqual({ kind: "open" })
})

test("withheld areas stay closed for their user until they are given back", async () => {
  useAuthStore.setState({ user: { id: "u1", tenant_id: "t" } })
  await openAreasAtBoot(environment("u1"))
  await createRoom("Tent")
  const { closeConnection } = sqlite
  sqlite.closeConnection = () => Promise.reject(new Error("still busy"))
  await expect(withholdAreas()).rejects.toThrow("still busy")
  sqlite.closeConnection = closeConnection

  await openAreasAtBoot(environment("u1"))
  expect(status()).toEqual({ kind: "closed" })
  expect(await getAreasRepositories()).toBeNull()
  await openAreasAtBoot(environment("u2"))
  expect(await roomNames()).toEqual([])

  await giveAreasBack()
  await openAreasAtBoot(environment("u1"))
  expect(await roomNames()).toEqual(["Tent"])
})
