import { afterEach, beforeEach, describe, expect, it, vi } from "vitest"
import { installDesktop } from "./desktop"
import { createDevice, type Device } from "./device"
import type { CallDevice } from "./deviceOverHttp"
import { newFolder } from "./newFolder"
import { installPhone } from "./phone"

let device: Device
const callDevice: CallDevice = (part, method, ...args) => device.call({ part, method, args })

beforeEach(() => {
  device = createDevice(newFolder())
  vi.resetModules()
  vi.spyOn(console, "warn").mockImplementation(() => undefined)
})

afterEach(() => {
  device.close()
  for (const name of ["androidBridge", "caldrimoDesktop"]) {
    Reflect.deleteProperty(window, name)
  }
})

/** What a freshly loaded page does to reach its database. */
async function openNotes() {
  vi.resetModules()
  const sql = await import("@/core/sqlite")
  const handle = sql.createNativeDb({
    name: "notes",
    migrations: [{ version: 1, up: (db) => db.run("CREATE TABLE notes (body TEXT)") }],
  })
  const db = await handle.acquire({
    sqlite: await sql.getSqliteConnectionManager(),
    native: true,
    makeExecutor: (connection) => sql.createSqlExecutor(sql.createConnectionAdapter(connection)),
  })
  return { sql, handle, db }
}

describe.each([
  ["phone", () => installPhone(callDevice)],
  ["desktop", () => installDesktop(callDevice)],
])("a local database on the %s", (_, install) => {
  it("survives a page that was left in the middle of a transaction", async () => {
    install()
    const { db, sql } = await openNotes()
    expect(sql.isLocalSqliteAvailable()).toBe(true)
    await db.transaction((tx) => tx.run("INSERT INTO notes VALUES (?)", ["kept"]))
    await new Promise<void>((written) => {
      void db.transaction(async (tx) => {
        await tx.run("INSERT INTO notes VALUES (?)", ["half done"])
        written()
        await new Promise(() => undefined)
      })
    })

    const reloaded = await openNotes()
    expect(await reloaded.db.all("SELECT body FROM notes")).toEqual([{ body: "kept" }])
    await reloaded.handle.release()
  })
})

it.each([
  ["desktop", { ok: false, reasonKey: "areas.unavailable_electron" }],
  ["native", { ok: false, reasonKey: "areas.unavailable_no_plugin" }],
  ["web", { ok: true }],
] as const)("tells whether %s can do without a SQLite of its host", async (platform, expected) => {
  const { resolveSqliteCapability } = await import("@/core/sqlite")
  expect(resolveSqliteCapability(platform, false)).toEqual(expected)
})
