/*
 * Runs applySpatialLog on recorded editor visits and on small logs built here, against one fixed
 * room of four objects. The recordings cover message order, gaps, a lost end, clashing labels and
 * deletion; the short logs each try a single rule. Many checks use toBe on the list or scene
 * passed in, because getting the same object back is how the code says that nothing changed.
 */
import { describe, expect, it } from "vitest"
import { EMPTY_ROOM_SCENE, type RoomScene } from "@/places/database"
import type { RoomCable, RoomObject } from "@/places/layout"
import clashingLabel from "../recordings/clashingLabel.json"
import deletedParent from "../recordings/deletedParent.json"
import gap from "../recordings/gap.json"
import lostTail from "../recordings/lostTail.json"
import visit from "../recordings/visit.json"
import { applySpatialLog, isSpatialLogLost } from "./applySpatialLog"
import { updateCableFallbacks } from "./cableFallbacks"

const zero = { x: 0, y: 0, z: 0 }
/**
 * The refId equals the id by default, so a created object, which takes its refId from the catalog,
 * can be told apart.
 */
const object = (id: string, more: Partial<RoomObject> = {}): RoomObject => ({
  id,
  kind: "device",
  refId: id,
  position: zero,
  rotation: zero,
  scale: 1,
  ...more,
})
/**
 * The sensor stands on the shelf, so deleting the shelf also shows what happens to a child.
 */
const objects = [
  object("lamp"),
  object("fan"),
  object("shelf"),
  object("sensor", { parentId: "shelf", socket: "top" }),
]
/**
 * Fan and shelf have labels and a connection between them, while the lamp has neither.
 */
const scene: RoomScene = {
  ...EMPTY_ROOM_SCENE,
  labels: [
    { objectId: "fan", prefix: "F", seq: 3, label: "F3" },
    { objectId: "shelf", prefix: "S", seq: 1, label: "S1" },
  ],
  counters: [
    { prefix: "F", maxSeq: 3 },
    { prefix: "S", maxSeq: 1 },
  ],
  connections: [{ id: "k", fromObjectId: "shelf", fromPort: "a", toObjectId: "fan", toPort: "b" }],
}
const apply = (log: unknown[]) => applySpatialLog(objects, "tent", log, scene)
const find = (list: RoomObject[], id: string) => list.find((item) => item.id === id)

const transform = { position: [1, 2, 3], rotation: [0, 0, 0], scale: [1, 1, 1] }
/**
 * Numbers the messages from 1 without gaps. Protocol version 2 spares these logs a closing
 * message, and a message may override any envelope member because it is spread last.
 */
const log = (...messages: object[]) =>
  messages.map((message, index) => ({
    seq: index + 1,
    protocolVersion: 2,
    areaId: "tent",
    ...message,
  }))

describe("recorded visits to the 3D editor", () => {
  it("takes over a whole visit, in whatever order its messages arrive", () => {
    const result = apply([...visit].reverse())
    // The second argument demands a session.closed entry at the very end, so this also proves that
    // the reversed messages were sorted.
    expect(isSpatialLogLost(result, true)).toBe(false)
    expect(find(result.objects, "plant-2")).toMatchObject({ refId: "plant", locked: false })
    expect(find(result.objects, "lamp")).toMatchObject({
      position: { x: 0, y: 1.8, z: 0 },
      binding: { deviceId: "controller", output: "light_pct" },
    })
    // The first two labels were in the scene before; the visit added the others behind them.
    expect(result.scene.labels.map(({ label }) => label)).toEqual(["F3", "S1", "P1", "P2"])
    expect(result.scene.connections.map(({ id }) => id)).toEqual(["k", "c1"])
    expect(result.scene.myList).toEqual([{ slug: "clay-pot", quantity: 1 }])
    expect(result.ruleRejections).toHaveLength(1)
  })

  it("applies what follows a gap, and says that something is missing", () => {
    const result = apply(gap)
    expect(find(result.objects, "lamp")?.position.x).toBe(0.2)
    // Entry 4 comes right after 2, so 3 is reported as the number that was expected.
    expect(result.gaps).toEqual([{ expected: 3, found: 4 }])
    expect(isSpatialLogLost(result)).toBe(true)
  })

  it("notices that the end of the log is missing", () => {
    const result = apply(lostTail)
    expect(find(result.objects, "plant-1")).toBeDefined()
    expect(result.tailLost).toBe(true)
    // The same messages marked as version 2 need no closing entry, so the log no longer counts as
    // lost.
    const older = lostTail.map((message) => ({ ...message, protocolVersion: 2 }))
    expect(isSpatialLogLost(apply(older))).toBe(false)
  })

  it("creates an object without the label that another one has", () => {
    const result = apply(clashingLabel)
    expect(find(result.objects, "fan-2")).toBeDefined()
    // The refused label leaves the scene untouched, yet it is counted, which is why the log is
    // lost although the object exists.
    expect(result.scene).toBe(scene)
    expect(isSpatialLogLost(result)).toBe(true)
  })

  it("frees what stood on a deleted object and keeps its label for its return", () => {
    const result = apply(deletedParent)
    // The freed sensor equals one that never had a parent: parentId and socket are gone and its
    // position is as before.
    expect(find(result.objects, "sensor")).toEqual(object("sensor"))
    // The label leaves the active list but is kept as retired, and so is the connection to the
    // fan.
    expect(result.scene.retired.map(({ label }) => label)).toEqual(["S1"])
    expect(result.scene.retiredConnections).toHaveLength(1)

    // One end is on the deleted shelf, the other on the fan, which didn't move. Only the shelf's
    // end gets a new fallback, taken from the last known positions because the shelf is no longer
    // in the list.
    const cable = { id: "x", fromId: "shelf", toId: "fan", points: [], color: "red" }
    const cables: RoomCable[] = [{ ...cable, fromFallback: zero, toFallback: zero }]
    const [updated] = updateCableFallbacks(
      objects,
      result.objects,
      cables,
      result.lastObjectPositions,
    )
    expect(updated).toMatchObject({ fromFallback: { x: 0.5, y: 0, z: 0 }, toFallback: zero })
  })
})

describe("single messages", () => {
  const created = { type: "object.created", objectId: "shelf", catalog: { assetId: "shelf" } }
  // The shelf had S1 before its deletion. It gets that label back, while an offer of S9 is
  // refused; the object is created in both cases.
  it.each([
    ["the same label returns", { prefix: "S", seq: 1, label: "S1" }, true],
    ["another label is refused", { prefix: "S", seq: 9, label: "S9" }, false],
  ])("after a deletion, %s", (_, label, isGiven) => {
    const result = apply(
      log({ type: "object.deleted", objectId: "shelf" }, { ...created, transform, label }),
    )
    expect(find(result.objects, "shelf")).toBeDefined()
    expect(result.scene.labels.some(({ objectId }) => objectId === "shelf")).toBe(isGiven)
  })

  // Scales of 1 and 1.002 differ by more than the tolerance of 0.001, 0.005 lies below the least
  // scale of 0.01, and a position needs three numbers.
  it.each([
    ["a blend of scales", { ...transform, scale: [1, 1.002, 1] }],
    ["a tiny scale", { ...transform, scale: [0.005, 0.005, 0.005] }],
    ["an incomplete position", { ...transform, position: [1, 2] }],
  ])("refuses a move with %s without calling the log lost", (_, wrong) => {
    const result = apply(log({ type: "object.moved", objectId: "lamp", transform: wrong }))
    expect(result.objects).toBe(objects)
    // Refused object operations aren't counted as such; a refused label on a new object is.
    expect(isSpatialLogLost(result)).toBe(false)
  })

  it("leaves a locked object where it is", () => {
    const locked = [object("lamp", { locked: true })]
    const moves = log({ type: "object.moved", objectId: "lamp", transform })
    expect(applySpatialLog(locked, "tent", moves).objects).toBe(locked)
  })

  // Each row overrides part of a connection that is otherwise valid.
  it.each([
    [
      "both ends on one object",
      { from: { objectId: "fan", port: "a" }, to: { objectId: "fan", port: "b" } },
    ],
    ["an id in use", { connectionId: "k" }],
    ["a port that is too long", { to: { objectId: "lamp", port: "p".repeat(201) } }],
  ])("refuses a connection with %s", (_, wrong) => {
    const right = {
      type: "connection.created",
      connectionId: "new",
      from: { objectId: "fan", port: "a" },
      to: { objectId: "lamp", port: "b" },
    }
    // The unchanged message is accepted first, so the refusal below can come only from the
    // override.
    expect(apply(log(right)).sceneRejectedCount).toBe(0)
    expect(apply(log({ ...right, ...wrong })).sceneRejectedCount).toBe(1)
  })

  it("counts what it can't read, and keeps its place in the log", () => {
    const [move] = log({ type: "object.moved", objectId: "lamp", transform })
    // The entry for the cellar can't be used but holds place 2, so there is no gap. A seq of 0 and
    // a bare null have no place at all. Four messages less one readable gives 3.
    const result = apply([move, { ...move, seq: 2, areaId: "cellar" }, { ...move, seq: 0 }, null])
    expect(result).toMatchObject({ unreadableCount: 3, gaps: [] })
  })

  it("counts one thing of the list down when it is placed", () => {
    const placed = { type: "mylist.placed", slug: "clay-pot", objectId: "fan" }
    const added = { type: "mylist.added", slug: "clay-pot" }
    // Two added and one placed leave a quantity of 1; in the next line the count reaches zero and
    // the entry disappears.
    expect(apply(log(added, added, placed)).scene.myList?.[0]?.quantity).toBe(1)
    expect(apply(log(added, placed)).scene.myList).toEqual([])
  })
})
