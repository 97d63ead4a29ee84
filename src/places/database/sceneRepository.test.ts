/*
 * Checks how labels, counters, connections and the shopping list of an area behave across
 * successive saves. Most tests save through `openRoom`'s helper, which passes layout object ids
 * and a partial scene, and then load the scene again. Because a save merges with what is stored,
 * the order of the saves within a test is part of what it checks. The last test works on plain
 * values without a database.
 */
import { describe, expect, test } from "vitest"
import { EMPTY_ROOM_SCENE, type RoomScene, reconcileSceneWithObjects } from "./model/scene"
import { openTestAreas } from "./testing"

const point = { x: 0, y: 0, z: 0 }
/**
 * Builds a layout whose objects differ only in id, since the scene rules shown here depend on
 * which ids are present.
 */
const layoutOf = (...ids: string[]) => ({
  devices: {},
  decorations: [],
  objects: ids.map((id) => ({
    id,
    kind: "device" as const,
    refId: "lamp",
    position: point,
    rotation: point,
    scale: 1,
  })),
})
/**
 * The text is built from the trimmed prefix, while `prefix` itself is passed on as given, so a
 * padded prefix can be tried.
 */
const label = (objectId: string, seq: number, prefix = "Lamp") => ({
  objectId,
  prefix,
  seq,
  label: `${prefix.trim()} ${seq}`,
})
const connection = (id: string, fromObjectId = "a", toObjectId = "b") => ({
  id,
  fromObjectId,
  fromPort: "out",
  toObjectId,
  toPort: "in",
})
/**
 * Members not named come from the empty scene, and one given as `undefined` overrides its default.
 */
const sceneOf = (members: Partial<RoomScene>): RoomScene => ({ ...EMPTY_ROOM_SCENE, ...members })

async function openRoom() {
  const areas = await openTestAreas()
  const { id } = await areas.rooms.createRoom({ name: "A", mode: "3d" })
  return {
    ...areas,
    id,
    save: (objects: string[], scene: Partial<RoomScene>) =>
      areas.scene.saveRoomScene(id, layoutOf(...objects), sceneOf(scene)),
    load: async () => (await areas.scene.loadRoomScene(id))!.scene,
  }
}

describe("labels", () => {
  test("a given label never changes", async () => {
    const { save, load } = await openRoom()
    await save(["a"], { labels: [label("a", 1)] })
    expect(await save(["a"], { labels: [label("a", 2)] })).toMatchObject({ labels: 1 })
    // The second label is dropped, so the saved scene names none for `a`; the first label is kept,
    // but as retired.
    expect(await load()).toMatchObject({ labels: [], retired: [label("a", 1)] })
  })

  test("a number once given is not given again", async () => {
    const { save, load } = await openRoom()
    await save(["a"], { counters: [{ prefix: "Lamp", maxSeq: 4 }] })
    // The counter already stands at 4, so number 4 counts as given even though no label uses it.
    expect(await save(["a"], { labels: [label("a", 4)] })).toMatchObject({ labels: 1 })
    // Number 5 is above the counter, and the padded prefix is matched to "Lamp" and stored
    // trimmed.
    expect(await save(["a"], { labels: [label("a", 5, " Lamp ")] })).toMatchObject({ labels: 0 })
    expect(await load()).toMatchObject({
      labels: [label("a", 5)],
      counters: [{ prefix: "Lamp", maxSeq: 5 }],
    })
    // A lower counter sent later doesn't pull the stored one back: the larger of 1 and 5 is kept.
    await save([], { counters: [{ prefix: "Lamp", maxSeq: 1 }] })
    expect((await load()).counters).toEqual([{ prefix: "Lamp", maxSeq: 5 }])
  })

  test("the second of two equal labels and an endless one are refused", async () => {
    const { save, load } = await openRoom()
    // `b` repeats the text "Lamp 1" and `c` has a prefix of 41 characters, which makes the two
    // drops.
    const dropped = await save(["a", "b", "c"], {
      labels: [label("a", 1), label("b", 1), label("c", 1, "x".repeat(41))],
    })
    expect(dropped.labels).toBe(2)
    expect((await load()).labels).toEqual([label("a", 1)])
  })
})

test("labels and connections rest while their object is away", async () => {
  const { id, rooms, save, load } = await openRoom()
  await save(["a", "b"], { labels: [label("a", 1)], connections: [connection("c")] })
  // Saves only the layout, so this goes through the flag refresh in the rooms repository and not
  // through a scene save.
  await rooms.saveLayout(id, layoutOf("b"))
  expect(await load()).toMatchObject({
    labels: [],
    retired: [label("a", 1)],
    connections: [],
    retiredConnections: [connection("c")],
  })
  await rooms.saveLayout(id, layoutOf("a", "b"))
  expect(await load()).toMatchObject({
    labels: [label("a", 1)],
    connections: [connection("c")],
  })
})

test("a connection goes only when it is deleted by name", async () => {
  const { save, load } = await openRoom()
  // `lost` ends at an object outside the layout and `self` joins an object to itself; only `c` is
  // kept.
  const dropped = await save(["a", "b"], {
    connections: [connection("c"), connection("lost", "a", "x"), connection("self", "a", "a")],
  })
  expect(dropped.connections).toBe(2)
  // Leaving `c` out of the scene doesn't delete it; naming it in `deletedConnections` below does.
  await save(["a", "b"], {})
  expect((await load()).connections).toEqual([connection("c")])
  await save(["a", "b"], { deletedConnections: ["c"] })
  expect((await load()).connections).toEqual([])
})

test("the shopping list keeps its times where nothing changed, and itself when not sent", async () => {
  const { db, save, load } = await openRoom()
  const list = [
    { slug: "lamp", quantity: 2 },
    { slug: "fan", quantity: 1 },
  ]
  await save([], { myList: list })
  const [before] = await db.all("SELECT * FROM room_my_list WHERE slug = 'lamp'")
  // Of five entries two remain, one fan and the lamp; the other two fans and the pot with quantity
  // 0 are dropped.
  const dropped = await save([], {
    myList: [
      { slug: "Fan", quantity: 1 },
      { slug: "fan", quantity: 3 },
      { slug: "fan", quantity: 4 },
      { slug: "lamp", quantity: 2 },
      { slug: "pot", quantity: 0 },
    ],
  })
  expect(dropped.myList).toBe(3)
  const [after] = await db.all("SELECT * FROM room_my_list WHERE slug = 'lamp'")
  // The lamp moved from position 0 to 1, yet with its quantity still 2 both of its times stay the
  // same.
  expect(after).toEqual({ ...before, position: 1 })
  // An undefined list means "not sent" and leaves the stored one, whereas the empty list sent next
  // clears it.
  await save([], { myList: undefined })
  expect((await load()).myList).toHaveLength(2)
  await save([], EMPTY_ROOM_SCENE)
  expect((await load()).myList).toEqual([])
})

test("a refused layout leaves the scene as it was", async () => {
  const { id, scene, save, load } = await openRoom()
  await save(["a"], { labels: [label("a", 1)] })
  const layout = {
    ...layoutOf("a", "b"),
    decorations: [
      { id: "d", catalogItemId: "c", x: 0, y: 0, z: 0, scale: 1, rotation: 0, path: "lost.png" },
    ],
  }
  // The scene itself is acceptable; the unregistered "lost.png" makes the layout fail, and the
  // label for `b` must not be stored.
  const saving = scene.saveRoomScene(id, layout, sceneOf({ labels: [label("b", 2)] }))
  await expect(saving).rejects.toThrow("path sin registrar")
  expect((await load()).labels).toEqual([label("a", 1)])
  expect(await scene.loadRoomScene("nowhere")).toBeNull()
})

test("editing moves labels and connections with their objects", () => {
  const scene = sceneOf({
    labels: [label("a", 1), label("b", 2)],
    retired: [label("c", 3)],
    connections: [connection("ab")],
    retiredConnections: [connection("bc", "b", "c")],
  })
  // With `a` gone and `c` back, label `a` retires and `c` returns; connection `ab` loses an end
  // while `bc` has both again.
  expect(reconcileSceneWithObjects(scene, new Set(["b", "c"]))).toEqual(
    sceneOf({
      labels: [label("b", 2), label("c", 3)],
      retired: [label("a", 1)],
      connections: [connection("bc", "b", "c")],
      retiredConnections: [connection("ab")],
    }),
  )
})
