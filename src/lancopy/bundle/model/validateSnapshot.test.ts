/*
 * Tests the snapshot validator with one complete example and a series of damaged copies of it. The
 * example has at least one row in each list, and its rows refer to each other, so that a single
 * change can break a rule within a row, between rows or between lists. Each damage is matched with
 * a part of the message it must cause.
 */
import { expect, it } from "vitest"
import { validateAreasSnapshot } from "./validateSnapshot"

const ROOM = "11111111-1111-4111-8111-111111111111"

/**
 * A function, so that each test gets a fresh object and a damage can't reach the next case.
 */
const snapshot = () => ({
  format: "caldrimo-areas-snapshot",
  format_version: 3,
  schema_version: 8,
  exported_at: "2026-01-01T00:00:00.000Z",
  rooms: [
    {
      id: ROOM,
      name: "",
      mode: "simple",
      start_date: null,
      created_at: "t1",
      updated_at: "t2",
      layout_version: 1,
      layout_json: "",
      icon: null,
    },
  ],
  room_devices: [{ room_id: ROOM, device_id: "fan" }],
  room_files: [{ room_id: ROOM, kind: "background", path: `areas/${ROOM}/bg.jpg` }],
  aliases: [{ mqtt_device_id: "m", backend_uuid: "b" }],
  room_object_labels: [
    { room_id: ROOM, object_id: "o1", prefix: "Lamp", seq: 2, label: "Lamp 2", active: 1 },
  ],
  room_label_counters: [
    { room_id: ROOM, prefix: "Lamp", max_seq: 2 },
    { room_id: ROOM, prefix: "Fan", max_seq: 0 },
  ],
  room_connections: [
    {
      room_id: ROOM,
      id: "c",
      from_object_id: "o1",
      from_port: "out",
      to_object_id: "o2",
      to_port: "in",
      active: 0,
    },
  ],
  room_my_list: [
    { room_id: ROOM, slug: "tent-80", quantity: 1, position: 0, added_at: "t", updated_at: "t" },
  ],
})

// biome-ignore lint/suspicious/noExplicitAny: the damages are what no type allows
type Damaged = any

it("takes a complete snapshot as it is, and one without any area", () => {
  // The example also shows what is allowed: an empty room name and layout, a counter at 0 without
  // labels, and a connection to "o2", which has no label.
  expect(validateAreasSnapshot(snapshot())).toEqual(snapshot())
  // Empties the lists but keeps them present, since a missing member would be refused.
  const lists = Object.entries(snapshot()).filter(([, value]) => Array.isArray(value))
  const empty = { ...snapshot(), ...Object.fromEntries(lists.map(([name]) => [name, []])) }
  expect(validateAreasSnapshot(empty)).toEqual(empty)
})

// Some cases sit right at a rule's edge. The id starting with "A" is still hexadecimal, so it
// shows that capitals are refused. The second alias has its members in the other order and still
// counts as a repeat. The label has 41 characters where 40 are allowed. Label number 2 fails both
// with its counter lowered to 1 and with the counter removed, which counts as 0.
it.each<[string, (copy: Damaged) => unknown]>([
  ["areas.json no tiene exactamente las claves", (copy) => delete copy.aliases],
  ["formato desconocido", (copy) => (copy.format_version = 2)],
  ["SCHEMA_MISMATCH: el móvil exporta el esquema 7", (copy) => (copy.schema_version = 7)],
  ["rooms[] no tiene exactamente las claves", (copy) => (copy.rooms[0].extra = null)],
  ["rooms[].id no es un UUID v4", (copy) => (copy.rooms[0].id = `A${ROOM.slice(1)}`)],
  ["rooms[].mode desconocido", (copy) => (copy.rooms[0].mode = "4d")],
  ["rooms[].id repetido", (copy) => copy.rooms.push(copy.rooms[0])],
  ["room_devices[].room_id apunta a una sala", (copy) => (copy.room_devices[0].room_id = "x")],
  [
    "room_devices[].device_id repetido",
    (copy) => copy.room_devices.push({ room_id: ROOM, device_id: "fan" }),
  ],
  [
    "room_files[].path no es la ruta del fondo",
    (copy) => (copy.room_files[0].path = `areas/${ROOM}/../../secret`),
  ],
  ["aliases[] repetido", (copy) => copy.aliases.push({ backend_uuid: "b", mqtt_device_id: "m" })],
  ["prefix no está recortado", (copy) => (copy.room_object_labels[0].prefix = " Lamp")],
  ["seq no es un entero >= 1", (copy) => (copy.room_object_labels[0].seq = 1.5)],
  ["label no es un texto válido", (copy) => (copy.room_object_labels[0].label = "x".repeat(41))],
  ["un número por encima del contador", (copy) => (copy.room_label_counters[0].max_seq = 1)],
  ["un número por encima del contador", (copy) => copy.room_label_counters.shift()],
  ["consigo misma", (copy) => (copy.room_connections[0].to_object_id = "o1")],
  ["quantity no es un entero de 1 a 999", (copy) => (copy.room_my_list[0].quantity = 1000)],
  ["exported_at no es un texto válido", (copy) => (copy.exported_at = "")],
])("refuses a damaged one: %s", (message, damage) => {
  const copy = snapshot()
  // Changes the copy in place; what the damage function returns is of no use.
  damage(copy)
  // Given a string, toThrow looks for it anywhere in the message, so a part is enough.
  expect(() => validateAreasSnapshot(copy)).toThrow(message)
})
