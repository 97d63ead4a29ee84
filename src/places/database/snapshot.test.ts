/*
 * Exercises the snapshot export on an in-memory database filled through the repositories. The copy
 * callback is a small function in each test, so no photo has to exist. The tests cover the content
 * and order of a good export, the refusal of rows with an unexpected kind, path or id, and what
 * happens when the time limit passes during a copy.
 */
import { expect, test } from "vitest"
import { roomBackgroundPath } from "./snapshot"
import { openTestAreas } from "./testing"

test("exports every row with the photos of the same moment", async () => {
  const { rooms, files, exportSnapshot, readRows } = await openTestAreas()
  const a = await rooms.createRoom({ name: "A", mode: "2d" })
  const b = await rooms.createRoom({ name: "B", mode: "simple", icon: "tent" })
  // The export accepts no background path other than this one, so both rooms pass its check.
  for (const { id } of [a, b]) await files.setBackground(id, roomBackgroundPath(id))
  await rooms.assignDevice(a.id, "device")

  const { snapshot, backgrounds } = await exportSnapshot({
    // Copying succeeds for room a and fails for room b, which must give a null name instead of an
    // error.
    copy: async (path) => path.includes(a.id),
  })
  // With the four header fields taken off, the rest must equal a plain reading of the rows, order
  // included.
  const { format, format_version, schema_version, exported_at, ...rows } = snapshot
  // The 8 is the newest migration, so adding a migration means changing this number as well.
  expect([format, format_version, schema_version]).toEqual(["caldrimo-areas-snapshot", 3, 8])
  expect(exported_at).toMatch(/Z$/)
  expect(rows).toEqual(await readRows())
  expect(rows.rooms.map(({ name, layout_json }) => [name, layout_json])).toEqual([
    ["A", '{"devices":{},"decorations":[]}'],
    ["B", '{"devices":{},"decorations":[]}'],
  ])
  // Photos are numbered in the order of room ids, not of creation. If the id of b sorts first, b
  // has index 0 and a null name, and the photo of a is bg-1.jpg.
  const ordered = [a.id, b.id].sort()
  expect(backgrounds).toEqual(
    ordered.map((roomId, index) => ({
      roomId,
      path: roomBackgroundPath(roomId),
      name: roomId === a.id ? `bg-${index}.jpg` : null,
    })),
  )
})

test("refuses what the receiving side could not place", async () => {
  const { db, rooms, files, exportSnapshot, readRows } = await openTestAreas()
  const { id } = await rooms.createRoom({ name: "A", mode: "2d" })
  const exporting = () => exportSnapshot({ copy: async () => true })
  await files.addDecoration(id, "areas/pic.png")
  await expect(exporting()).rejects.toMatchObject({ code: "UNSUPPORTED_KIND" })
  // Plain reading does not check files, so it still returns the row that the export refused.
  expect((await readRows()).room_files).toHaveLength(1)
  await files.removeFile(id, "decoration", "areas/pic.png")
  await files.setBackground(id, "elsewhere.jpg")
  await expect(exporting()).rejects.toMatchObject({ code: "LEGACY_IDS" })
  await files.removeFile(id, "background", "elsewhere.jpg")
  // The id check accepts lower case only. Both file rows are gone by now, so the export gets past
  // the file check and reaches the one for room ids.
  await db.run("UPDATE rooms SET id = ?", [id.toUpperCase()])
  await expect(exporting()).rejects.toThrow("LEGACY_IDS: una sala no tiene un id UUID v4")
})

test("stops copying when its time is over", async () => {
  const { rooms, files, exportSnapshot } = await openTestAreas()
  for (const name of ["A", "B"]) {
    const { id } = await rooms.createRoom({ name, mode: "2d" })
    await files.setBackground(id, roomBackgroundPath(id))
  }
  const copied: string[] = []
  // Holds the resolver of the pending copy, so the test decides when that copy ends.
  let finishCopy = () => {}
  const exporting = exportSnapshot(
    {
      copy: (path) => {
        copied.push(path)
        return new Promise((resolve) => {
          finishCopy = () => resolve(true)
        })
      },
    },
    20,
  )
  await expect(exporting).rejects.toThrow("SNAPSHOT_TIMEOUT: la sección superó 20 ms")
  // Lets the late copy finish after the export has already failed. The database must still answer,
  // and the second photo must not have been started.
  finishCopy()
  expect(await rooms.listRooms()).toHaveLength(2)
  expect(copied).toHaveLength(1)
})
