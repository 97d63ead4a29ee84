/*
 * Exercises the rooms, device placement, file and device cache repositories together against the
 * database that `openTestAreas` gives. Each test opens its own areas, acts through the
 * repositories and reads the result back through them. Where a state can't be produced that way,
 * such as a broken layout, the test writes SQL directly.
 */
import { expect, test } from "vitest"
import { openTestAreas } from "./testing"

/**
 * Without a path the key is left out altogether instead of being set to `undefined`, so the
 * decoration names no file and needs no registration.
 */
const decoration = (path?: string) => ({
  id: "d",
  catalogItemId: "plants/lavandula",
  x: 1,
  y: 1,
  z: 0,
  scale: 1,
  rotation: 0,
  ...(path && { path }),
})

test("an unreadable area is set aside and comes back when repaired", async () => {
  const { db, rooms } = await openTestAreas()
  const [a, b, c] = [
    await rooms.createRoom({ name: "A", mode: "2d" }),
    await rooms.createRoom({ name: "B", mode: "2d" }),
    await rooms.createRoom({ name: "C", mode: "simple", icon: "leaf" }),
  ]
  // A lone brace makes `JSON.parse` throw, which is what `listRooms` catches for that single row.
  await db.run("UPDATE rooms SET layout_json = ? WHERE id = ?", ["{", b.id])
  expect((await rooms.listRooms()).map(({ id }) => id)).toEqual([a.id, c.id])
  // The list is filled by the `listRooms` call above, so the order of these two expectations
  // matters.
  expect(rooms.quarantinedIds()).toEqual([b.id])
  // The broken area still has its row, and `hasRoom` looks only for the row.
  expect([await rooms.hasRoom(b.id), await rooms.hasRoom("nowhere")]).toEqual([true, false])
  // An empty object is enough for the layout to be readable again; the next listing then replaces
  // the quarantine with an empty one.
  await db.run("UPDATE rooms SET layout_json = ? WHERE id = ?", ["{}", b.id])
  expect(await rooms.listRooms()).toHaveLength(3)
  expect(rooms.quarantinedIds()).toEqual([])
})

test("a created area reads back as it was returned", async () => {
  const { rooms } = await openTestAreas()
  const dimensions = { width: 5, height: 2.5, depth: 4 }
  const room = await rooms.createRoom({ name: "Tent", mode: "3d", dimensions })
  expect(room.layout.dimensions).toEqual(dimensions)
  // Holds only if `createRoom` returns the layout in its stored form, not as the caller typed it.
  expect(await rooms.getRoom(room.id)).toEqual(room)
})

test("refuses an unknown icon and writes nothing", async () => {
  const { rooms } = await openTestAreas()
  // @ts-expect-error the icon may come from another build's data
  const creating = rooms.createRoom({ name: "A", mode: "simple", icon: "rocket" })
  await expect(creating).rejects.toThrow("icono de Área desconocido: rocket")
  // The icon is checked before the insert, so no row is left behind.
  expect(await rooms.listRooms()).toEqual([])
})

test("an update changes the members it names, and one without value clears", async () => {
  const { rooms } = await openTestAreas()
  const room = await rooms.createRoom({ name: "A", mode: "2d", start_date: "2025-01-01" })
  // An empty patch still writes `updated_at`, the one column that changes here.
  await rooms.updateRoom(room.id, {})
  const touched = await rooms.getRoom(room.id)
  expect(touched).toEqual({ ...room, updated_at: touched?.updated_at })
  // Needs a clock that gives a different time for the update than for the creation.
  expect(touched?.updated_at).not.toBe(room.updated_at)
  // `start_date` is present but undefined, so it is cleared to null, while the absent `name` stays
  // "A".
  await rooms.updateRoom(room.id, { start_date: undefined, icon: "sun" })
  expect(await rooms.getRoom(room.id)).toMatchObject({ name: "A", start_date: null, icon: "sun" })
  await expect(rooms.updateRoom("nowhere", {})).rejects.toThrow("sala no existe")
})

test("saving, renaming and deleting an area leaves the others alone", async () => {
  const { rooms } = await openTestAreas()
  const own = await rooms.createRoom({ name: "Own", mode: "2d" })
  const other = await rooms.createRoom({ name: "Other", mode: "2d" })
  const isUntouched = async () => expect(await rooms.getRoom(other.id)).toEqual(other)

  await rooms.saveLayout(own.id, { devices: { m1: { x: 1, y: 1 } }, decorations: [decoration()] })
  await isUntouched()
  await rooms.updateRoom(own.id, { name: "Renamed", icon: "sun" })
  await isUntouched()
  expect(await rooms.getRoom(own.id)).toMatchObject({
    name: "Renamed",
    layout: { devices: { m1: { x: 1, y: 1 } } },
  })
  await rooms.deleteRoom(own.id)
  await isUntouched()
  expect(await rooms.getRoom(own.id)).toBeNull()
})

test("a layout naming a file the area doesn't own is refused as a whole", async () => {
  const { rooms, files } = await openTestAreas()
  const { id } = await rooms.createRoom({ name: "A", mode: "2d" })
  const layout = { devices: { m1: { x: 1, y: 1 } }, decorations: [decoration("areas/x.png")] }
  await expect(rooms.saveLayout(id, layout)).rejects.toThrow("path sin registrar: areas/x.png")
  // The unregistered path stops the save before the update, so the valid device `m1` isn't stored
  // either.
  expect((await rooms.getRoom(id))?.layout.devices).toEqual({})
  // Registering the path as a background is enough for a decoration to use it: the check compares
  // paths within the area and ignores the kind.
  await files.setBackground(id, "areas/x.png")
  await rooms.saveLayout(id, layout)
  expect((await rooms.getRoom(id))?.layout).toEqual(layout)
})

test("a device moves between areas, and stays when the new one doesn't exist", async () => {
  const { rooms } = await openTestAreas()
  const a = await rooms.createRoom({ name: "A", mode: "2d" })
  const b = await rooms.createRoom({ name: "B", mode: "2d" })
  await rooms.assignDevice(a.id, "device")
  await rooms.assignDevice(b.id, "device")
  // The refused move must not release the device from its current area, which the listing of `b`
  // confirms.
  await expect(rooms.assignDevice("nowhere", "device")).rejects.toThrow()
  expect(await rooms.listRoomDevices(a.id)).toEqual([])
  expect(await rooms.listRoomDevices(b.id)).toEqual(["device"])
  // Swaps the identity while keeping the assignment: afterwards "uuid" is the only assigned id.
  await rooms.replaceDeviceReference("device", "uuid")
  expect(await rooms.listAssignedDeviceIds()).toEqual(["uuid"])
})

test("remembers each pair of identities once, and no blank ones", async () => {
  const { rooms } = await openTestAreas()
  const pair = { mqttDeviceId: "m1", backendUuid: "u1" }
  // Covers a repeat within one call and a blank id; the next call covers a repeat across calls.
  await rooms.rememberDeviceIdentityAliases([pair, pair, { mqttDeviceId: " ", backendUuid: "u2" }])
  await rooms.rememberDeviceIdentityAliases([pair])
  expect(await rooms.listDeviceIdentityAliases()).toEqual([pair])
})

test("an area has one background, and a new one answers which it replaced", async () => {
  const { rooms, files } = await openTestAreas()
  const { id } = await rooms.createRoom({ name: "A", mode: "2d" })
  expect(await files.setBackground(id, "one.jpg")).toBeNull()
  expect(await files.setBackground(id, "two.jpg")).toBe("one.jpg")
  expect(await files.listRoomFiles(id)).toEqual([{ kind: "background", path: "two.jpg" }])
})

test("cached telemetry never goes back in time, and survives new metadata", async () => {
  const { devices } = await openTestAreas()
  await devices.upsertTelemetry("u", { co2: 2 }, "2026-01-02")
  // This reading is a day older than the stored one, so `co2` stays at 2 and the time at
  // 2026-01-02.
  await devices.upsertTelemetry("u", { co2: 1 }, "2026-01-01")
  await devices.upsertMeta({
    uuid: "u",
    name: "Fan",
    meta: { device_id: "m", name: "Fan" } as never,
  })
  // An unknown uuid adds no placeholder: two ids are asked for and one entry comes back.
  expect(await devices.getMany(["missing", "u"])).toMatchObject([
    { name: "Fan", last_telemetry: { co2: 2 }, telemetry_at: "2026-01-02" },
  ])
})
