/*
 * Pins down how layouts of uncertain origin are cleaned. Small builders make a valid object, cable
 * or decoration, and each test spoils one or more members to see what is dropped, replaced or
 * kept. The cases cover the first format, the limits of numbers, the order of decorations, parent
 * links between objects, and the form without version that is stored.
 */
import { describe, expect, test } from "vitest"
import {
  createEmptyLayout,
  normalizeRoomLayout,
  readStoredLayout,
  toStoredLayout,
} from "./normalize"

const point = { x: 0, y: 0, z: 0 }
/**
 * The given members are spread last, so a test can replace a valid default with a bad value.
 */
const object = (id: string, members = {}) => ({
  id,
  kind: "device",
  refId: "lamp",
  position: point,
  rotation: point,
  scale: 1,
  ...members,
})
/**
 * No test layout needs objects named a and b, because a cable is kept without looking for its ends
 * among the objects.
 */
const cable = (id: string, members = {}) => ({
  id,
  fromId: "a",
  toId: "b",
  points: [],
  color: "#a1B2c3",
  fromFallback: point,
  toFallback: point,
  ...members,
})
const layout = (members: object) => normalizeRoomLayout({ version: 2, ...members })

// The last case is a string holding JSON; it is not parsed and counts as no layout.
test.each([[null], [[]], [3], ["{}"]])("%j reads as the empty layout", (raw) => {
  expect(normalizeRoomLayout(raw)).toEqual(createEmptyLayout())
})

test("reads the bare device map of the first format", () => {
  // The z of m1 is left out because a device position has just x and y. The x of m2 is text, which
  // is not converted, so m2 is dropped.
  expect(normalizeRoomLayout({ m1: { x: 1, y: 2, z: 9 }, m2: { x: "1", y: 2 } })).toEqual({
    version: 2,
    devices: { m1: { x: 1, y: 2 } },
    decorations: [],
  })
})

test("keeps the object ids of a stored layout whatever its version says", () => {
  expect(
    readStoredLayout({ version: 1, devices: {}, objects: [object("o")] }).objects,
  ).toHaveLength(1)
})

describe("decorations", () => {
  const decoration = (id: string, members = {}) => ({
    id,
    catalogItemId: "c",
    x: 1,
    y: 2,
    ...members,
  })

  test("are ordered by z, by place where it is missing, and numbered anew", () => {
    // Decoration b has no z and takes its index 1, which ties with the z of c. Sorting keeps tied
    // items in their given order, so b comes before c, and the values 1, 1, 5 become 0, 1, 2.
    const { decorations } = layout({
      decorations: [decoration("a", { z: 5 }), decoration("b"), decoration("c", { z: 1 })],
    })
    expect(decorations.map(({ id, z }) => [id, z])).toEqual([
      ["b", 0],
      ["c", 1],
      ["a", 2],
    ])
  })

  // Scale is moved to the nearest limit, whereas an opacity outside its range is removed instead
  // of raised to the minimum.
  test.each([
    [{ scale: 3 }, { scale: 2.5 }],
    [{ scale: 0.1 }, { scale: 0.5 }],
    [{ opacity: 0.3 }, {}],
    [{ opacity: 1 }, { opacity: 1 }],
    [{ rotation: Number.NaN }, { rotation: 0 }],
  ])("%j becomes %j", (given, kept) => {
    expect(layout({ decorations: [decoration("a", given)] }).decorations).toEqual([
      { ...decoration("a"), z: 0, scale: 1, rotation: 0, ...kept },
    ])
  })
})

// The limit of 100 itself is allowed and 0 is not. One bad side discards all three, since a
// partial size is not kept.
test.each([
  [{ width: 5, height: 2.5, depth: 100 }, true],
  [{ width: 5, height: 2.5, depth: 100.5 }, false],
  [{ width: 5, height: 2.5, depth: 0 }, false],
])("dimensions %j are kept: %s", (dimensions, kept) => {
  expect(layout({ dimensions }).dimensions).toEqual(kept ? dimensions : undefined)
})

describe("objects", () => {
  const parents = (objects: object[]) =>
    layout({ objects }).objects?.map(({ id, parentId, socket }) => [id, parentId, socket])

  test("the first of a parent cycle becomes a root", () => {
    // From a the walk goes to b and back to a, so a loses its parent and socket. The walk from b
    // then ends at a, which is a root by now, so b stays attached, and c keeps its link to b.
    expect(
      parents([
        object("a", { parentId: "b", socket: "top" }),
        object("b", { parentId: "a", socket: "top" }),
        object("c", { parentId: "b" }),
      ]),
    ).toEqual([
      ["a", undefined, undefined],
      ["b", "a", "top"],
      ["c", "b", undefined],
    ])
  })

  test("a missing parent and a repeated id are dropped", () => {
    // The second a is dropped for its repeated id. The first names a parent that is not in the
    // list, so its parent and socket both go.
    expect(
      parents([object("a", { parentId: "x", socket: "top" }), object("a", { parentId: "b" })]),
    ).toEqual([["a", undefined, undefined]])
  })
})

test("drops cables that join nothing or have no colour, and cuts long ones", () => {
  // The null point is skipped before the cut, which leaves 40 valid points, of which the first 32
  // stay.
  const { cables } = layout({
    cables: [
      cable("self", { toId: "a" }),
      cable("named", { color: "red" }),
      cable("long", { points: [null, ...Array(40).fill(point)] }),
    ],
  })
  expect(cables?.map(({ id, points }) => [id, points.length])).toEqual([["long", 32]])
})

test("keeps known surfaces once, and an empty list of objects as it is", () => {
  // The empty list must survive as an empty list, because a missing one means that the layout had
  // no objects member. The unknown roof and the second floor are dropped, and the stored form has
  // no version.
  const result = layout({ hiddenSurfaces: ["floor", "roof", "floor", "wall_left"], objects: [] })
  expect(toStoredLayout(result)).toEqual({
    devices: {},
    decorations: [],
    objects: [],
    hiddenSurfaces: ["floor", "wall_left"],
  })
})
