/*
 * Runs the whole merge of a phone's copy into a desktop's rows and compares the rows that come
 * out. Both fixtures hold one shared room, and each has one room of its own. A helper plans the
 * merge, writes it to a test database and checks the counts, in that order, because the plan feeds
 * both later steps. The last test needs no database: it only asks which desktop labels get lost.
 */
import { expect, it } from "vitest"
import { type AreasRows, type AreasSnapshot, snapshotCounts } from "@/places/database"
import { openTestAreas } from "@/places/database/testing"
import { checkStagingCounts, findLostLabels, type MergeMode, planMerge, writeStagingRows } from "."

/**
 * The ids differ only in their first block, and the room builder below makes created_at from the
 * first digit: t1, t2 and t3.
 */
const [SHARED, HERE, THERE] = [1, 2, 3].map(
  (digit) => `${String(digit).repeat(8)}-1111-4111-8111-111111111111`,
) as [string, string, string]

const label = (room_id: string, object_id: string, seq: number, active: 0 | 1 = 1) => ({
  room_id,
  object_id,
  prefix: "Lamp",
  seq,
  label: `Lamp ${seq}`,
  active,
})
/**
 * Only the object ids matter to the merge; the other fields fill out the shape of a layout.
 */
const layout = (...ids: string[]) =>
  JSON.stringify({
    devices: {},
    decorations: [],
    objects: ids.map((id) => ({
      id,
      kind: "device",
      refId: "lamp",
      position: { x: 0, y: 0, z: 0 },
      rotation: { x: 0, y: 0, z: 0 },
      scale: 1,
    })),
  })
const room = (id: string, name: string, layout_json: string) => ({
  id,
  name,
  mode: "2d" as const,
  start_date: null,
  created_at: `t${id[0]}`,
  updated_at: "t",
  layout_version: 1,
  layout_json,
  icon: null,
})

/**
 * Each row sets up a case: "moved" stands in another room in the copy, label "a" has a number that
 * the copy gives to "x", "b" has a free one, and the Lamp counter is ahead of the copy's 3.
 */
const DESKTOP: AreasRows = {
  rooms: [room(SHARED, "old", "{}"), room(HERE, "only here", "{}")],
  room_devices: [
    { room_id: HERE, device_id: "moved" },
    { room_id: HERE, device_id: "stays" },
  ],
  room_files: [{ room_id: HERE, kind: "decoration", path: "areas/pic.png" }],
  aliases: [{ mqtt_device_id: "m", backend_uuid: "b" }],
  room_object_labels: [label(SHARED, "a", 1), label(SHARED, "b", 7), label(HERE, "c", 1)],
  room_label_counters: [
    { room_id: SHARED, prefix: "Lamp", max_seq: 7 },
    { room_id: SHARED, prefix: "Fan", max_seq: 2 },
    { room_id: HERE, prefix: "Lamp", max_seq: 1 },
  ],
  room_connections: [],
  room_my_list: [],
}

const COPY = {
  rooms: [room(SHARED, "new", layout("x")), room(THERE, "from the phone", "not JSON")],
  room_devices: [{ room_id: THERE, device_id: "moved" }],
  room_files: [{ room_id: THERE, kind: "background", path: `areas/${THERE}/bg.jpg` }],
  aliases: [{ mqtt_device_id: "m", backend_uuid: "b" }],
  // "gone" stands in no layout any more; the unreadable layout says nothing about "y".
  room_object_labels: [label(SHARED, "x", 1), label(SHARED, "gone", 2), label(THERE, "y", 1)],
  room_label_counters: [
    { room_id: SHARED, prefix: "Lamp", max_seq: 3 },
    { room_id: THERE, prefix: "Lamp", max_seq: 1 },
  ],
  room_connections: [],
  room_my_list: [],
} as unknown as AreasSnapshot

/**
 * Writes the merge in one mode and returns the rows. No background arrives although the copy
 * declares one, hence the 1 given as missing to the count check.
 */
async function merged(mode: MergeMode) {
  const { db, readRows } = await openTestAreas()
  const plan = planMerge(COPY, DESKTOP, mode)
  const staging = { name: "areas_75_lan", exec: db, finish: async () => {}, abort: async () => {} }
  await writeStagingRows(staging, COPY, { backgrounds: new Map(), plan })
  await checkStagingCounts(db, snapshotCounts(COPY), 1, plan)
  const rows = await readRows()
  // One row less must make the check fail and name the list. The rows were read before this, so
  // the result still has the deleted one.
  await db.run("DELETE FROM room_label_counters WHERE room_id = ?", [THERE])
  await expect(checkStagingCounts(db, snapshotCounts(COPY), 1, plan)).rejects.toMatchObject({
    reason: "room_label_counters",
  })
  return rows
}

const COPIED_COUNTER = { room_id: THERE, prefix: "Lamp", max_seq: 1 }
/**
 * Same in both modes. "a" is gone since "x" took Lamp 1; "b" stays inactive to hold number 7;
 * "gone" is inactive for lack of an object. The Lamp counter rises from 3 to 7, and Fan is added.
 */
const IN_SHARED = {
  labels: [label(SHARED, "b", 7, 0), label(SHARED, "gone", 2, 0), label(SHARED, "x", 1)],
  counters: [
    { room_id: SHARED, prefix: "Fan", max_seq: 2 },
    { room_id: SHARED, prefix: "Lamp", max_seq: 7 },
  ],
}

it("adding keeps what only the desktop has; a number given once stays given", async () => {
  const rows = await merged("add")
  expect(rows.rooms.map(({ name }) => name)).toEqual(["new", "only here", "from the phone"])
  // The copy puts "moved" in its own room, so the desktop's row for it is dropped.
  expect(rows.room_devices).toEqual([
    { room_id: HERE, device_id: "stays" },
    { room_id: THERE, device_id: "moved" },
  ])
  // The copy's background never arrived, so it leaves no row.
  expect(rows.room_files).toEqual(DESKTOP.room_files)
  // Both sides have the same alias, and it is written once.
  expect(rows.aliases).toEqual(DESKTOP.aliases)
  expect(rows.room_object_labels).toEqual([
    ...IN_SHARED.labels,
    label(HERE, "c", 1),
    label(THERE, "y", 1),
  ])
  expect(rows.room_label_counters).toEqual([
    ...IN_SHARED.counters,
    { room_id: HERE, prefix: "Lamp", max_seq: 1 },
    COPIED_COUNTER,
  ])
})

it("replacing drops the desktop's own areas, not the numbers of the others", async () => {
  const rows = await merged("replace")
  expect(rows.rooms.map(({ name }) => name)).toEqual(["new", "from the phone"])
  expect(rows.room_devices).toEqual(COPY.room_devices)
  expect(rows.room_files).toEqual([])
  expect(rows.room_object_labels).toEqual([...IN_SHARED.labels, label(THERE, "y", 1)])
  expect(rows.room_label_counters).toEqual([...IN_SHARED.counters, COPIED_COUNTER])
})

it("names the desktop labels that the phone has taken", () => {
  // "a" loses Lamp 1 to "x". "b" clashes with nothing, and the room of "c" isn't in the copy.
  expect(findLostLabels(COPY, DESKTOP.room_object_labels)).toEqual([
    { room: { id: SHARED, name: "new" }, label: "Lamp 1" },
  ])
  // Identical labels clash with themselves but aren't lost.
  expect(findLostLabels(COPY, COPY.room_object_labels)).toEqual([])
})
