import { describe, expect, it } from "vitest"
import { validateRoomSceneMeta } from "./roomSceneMeta"
import { wallVisibility } from "./wallVisibility"

const right = { contract: 1, areaId: "tent", glbSha256: "AB".repeat(32), glbBytes: 8_388_608 }
const wall = (node: string, length = 1) => ({
  node,
  segment: [
    [0, 0],
    [length, 0],
  ],
})

describe("the description of a saved 3D room", () => {
  it.each([
    ["meta_shape", []],
    ["contract", { ...right, contract: 2 }],
    ["area", { ...right, areaId: "cellar", glbBytes: 0 }],
    ["sha", { ...right, glbSha256: "a".repeat(63) }],
    ["bytes", { ...right, glbBytes: 1.5 }],
    ["too_big", { ...right, glbBytes: 8_388_609 }],
  ])("is refused with %s", (reason, raw) => {
    expect(validateRoomSceneMeta(raw, "tent")).toEqual({ ok: false, reason })
  })

  it("loses only the parts that are wrong", () => {
    const lamp = { objectId: "lamp", assetId: "led", node: "lamp" }
    const check = validateRoomSceneMeta(
      {
        ...right,
        exportedAt: "yesterday",
        bounds: { min: [0, 0, 0], max: [1, -1, 1] },
        walls: [wall("wall:0"), wall("wall:0", 2), wall("wall:1a"), wall("wall:2", 0.0005)],
        objects: [
          { ...lamp, wall: "wall:0", emit: ["lamp/panel", " ", 3], binding: { output: "x" } },
          { ...lamp, assetId: "other" },
          { ...lamp, objectId: "clock", wall: "wall:2" },
          { ...lamp, objectId: " " },
        ],
      },
      "tent",
    )
    expect(check).toEqual({
      ok: true,
      meta: {
        ...right,
        glbSha256: "ab".repeat(32),
        walls: [wall("wall:0")],
        objects: [
          { ...lamp, wall: "wall:0", emit: ["lamp/panel"] },
          { ...lamp, objectId: "clock" },
        ],
      },
    })
  })
})

it("hides a wall between the camera and the room, not the one behind it", () => {
  const segment: [[number, number], [number, number]] = [
    [-1, 1],
    [1, 1],
  ]
  const centre = { x: 0, z: 0 }
  expect(wallVisibility(segment, { x: 0, z: 5 }, centre)).toBe(0)
  expect(wallVisibility(segment, { x: 0, z: -5 }, centre)).toBe(1)
  expect(wallVisibility(segment, { x: 0, z: 5 }, { x: 0, z: 1 })).toBe(1)
})
