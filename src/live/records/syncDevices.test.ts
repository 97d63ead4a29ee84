import { beforeEach, describe, expect, it } from "vitest"
import type { DeviceRecord } from "@/core/deviceApi"
import type { SqlExecutor } from "@/core/sqlite"
import { openTestDatabase } from "@/core/sqlite/testing"
import { type AreasRepositories, createAreasRepositories } from "@/places/database"
import { formerPlacesOf } from "./formerPlaces"
import { computeVpdKpa } from "./model/vpd"
import { readLocalDevices, syncDevices } from "./syncDevices"

const record = (device_id: string, id?: string, more: Partial<DeviceRecord> = {}) =>
  ({ device_id, id, name: device_id, status: "online", ...more }) as DeviceRecord

describe("syncing the tenant's devices", () => {
  let repos: AreasRepositories
  let database: SqlExecutor
  let tent: string
  let shed: string

  const open = (database: SqlExecutor) =>
    createAreasRepositories(database, {
      uuid: () => crypto.randomUUID(),
      now: () => new Date().toISOString(),
    })

  beforeEach(async () => {
    database = openTestDatabase()
    repos = await open(database)
    tent = (await repos.rooms.createRoom({ name: "Tent", mode: "2d" })).id
    shed = (await repos.rooms.createRoom({ name: "Shed", mode: "2d" })).id
  })

  const sync = (devices: DeviceRecord[], isWhole = true) =>
    syncDevices(repos, { devices, isWhole }, formerPlacesOf("grower"))

  const placed = async () =>
    Object.fromEntries(
      (await readLocalDevices(repos)).map(({ device_id, room_id }) => [device_id, room_id]),
    )

  it("keeps a device in its area when it gets its lasting id", async () => {
    await sync([record("m1")])
    await repos.rooms.assignDevice(tent, "m1")
    await sync([record("m1", " u1 ")])
    expect(await placed()).toEqual({ m1: tent })
    expect(await repos.rooms.listAssignedDeviceIds()).toEqual(["u1"])
  })

  it("keeps the present place of a device that was placed under both of its ids", async () => {
    await repos.rooms.assignDevice(tent, "m1")
    await repos.rooms.assignDevice(shed, "u1")
    await repos.rooms.assignDevice(tent, "left")
    await sync([record("m1", "u1")])
    expect(await placed()).toEqual({ m1: shed })
    expect(await repos.rooms.listAssignedDeviceIds()).toEqual(["u1"])
  })

  it("finds a place stored under an id that only the aliases know", async () => {
    await sync([record("m1", "u1")])
    await repos.rooms.assignDevice(tent, "u1")
    // A restart empties the cache, and meanwhile the service gave the device another id.
    repos = await open(database)
    await sync([record("m1", "u2")])
    expect(await placed()).toEqual({ m1: tent })
  })

  it("forgets devices that left the tenant, also the last one", async () => {
    await sync([record("m1", "u1")])
    await repos.rooms.assignDevice(tent, "u1")
    await sync([])
    expect(await placed()).toEqual({})
    expect(await repos.rooms.listAssignedDeviceIds()).toEqual([])
  })

  describe("when a placed device is missing from one answer", () => {
    const device = record("m1", "u1")
    beforeEach(async () => {
      localStorage.clear()
      await sync([device])
      await repos.rooms.assignDevice(tent, "u1")
    })

    it("keeps all if a record of that answer couldn't be read", async () => {
      await sync([], false)
      expect(await placed()).toEqual({ m1: tent })
    })

    it.each([
      ["with the same ids", device],
      ["with another lasting id", record("m1", "u2")],
    ])("puts it back into its area when it returns %s", async (_, returned) => {
      await sync([])
      expect(await repos.rooms.listAssignedDeviceIds()).toEqual([])
      await sync([returned])
      expect(await placed()).toEqual({ m1: tent })
    })

    it("leaves it where the grower put it meanwhile", async () => {
      await sync([])
      await repos.rooms.assignDevice(shed, "u1")
      await sync([device])
      await repos.rooms.unassignDevice("u1")
      await sync([device])
      expect(await placed()).toEqual({ m1: null })
    })

    it("finds no place in an area that was deleted", async () => {
      await sync([])
      await repos.rooms.deleteRoom(tent)
      await sync([device])
      expect(await placed()).toEqual({ m1: null })
    })
  })

  it("rewrites a record only for a change that matters", async () => {
    await sync([record("m1", "u1", { rssi: -50 })])
    await sync([record("m1", "u1", { rssi: -70 })])
    expect((await readLocalDevices(repos))[0]?.rssi).toBe(-50)
    await sync([record("m1", "u1", { rssi: -70, name: "New" })])
    expect((await readLocalDevices(repos))[0]).toMatchObject({ rssi: -70, name: "New" })
  })
})

it.each([
  [25, 50, 1.5839],
  [25, 100, 0],
  [50, 60, 4.9347],
  [50.1, 60, null],
  [-0.1, 60, null],
  [25, 100.1, null],
  [Number.NaN, 50, null],
  [null, 50, null],
])("computes the vapour-pressure deficit at %s °C and %s %%", (temperature, humidity, expected) => {
  const deficit = computeVpdKpa(temperature, humidity)
  if (expected === null) expect(deficit).toBeNull()
  else expect(deficit).toBeCloseTo(expected, 3)
})
