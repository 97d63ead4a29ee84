import { describe, expect, it, vi } from "vitest"
import type { DeviceRecord } from "@/core/deviceApi"
import { EMPTY_ROOM_SCENE } from "@/places/database"
import { DEFAULT_ROOM_DIMENSIONS, type RoomObject } from "@/places/layout"
import type { SceneDocument } from "./model/sceneDocument"
import visit from "./recordings/visit.json"
import { runSpatialSession, type SpatialSessionDeps } from "./spatialSession"

const lamp: RoomObject = {
  id: "lamp",
  kind: "device",
  refId: "led-panel",
  position: { x: 0, y: 2, z: 0 },
  rotation: { x: 0, y: 0, z: 0 },
  scale: 1,
}
const controller = { id: "controller", name: "Tent", dashboard_id: "velkor_fan_32a" }
const input = {
  areaId: "tent",
  dimensions: DEFAULT_ROOM_DIMENSIONS,
  objects: [lamp, { ...lamp, id: "fan" }],
  cables: [],
  alsoInUse: [[{ ...lamp, refId: "clay-pot" }]],
  devices: [controller, { ...controller, id: "" }, { ...controller, id: "x", dashboard_id: "?" }],
  scene: EMPTY_ROOM_SCENE,
  logTag: "[test]",
} as const

const sha = "ab".repeat(32)
const metaOf = (areaId: string) =>
  JSON.stringify({ contract: 1, areaId, glbSha256: sha.toUpperCase(), glbBytes: 3 })
const exportOf = (areaId: string) => ({
  metaJson: metaOf(areaId),
  glbPath: "out/sala.glb",
  glbBytes: 3,
  glbSha256: sha,
})

const reply = { messages: visit, overviewExport: exportOf("tent"), outputLost: false }

function session(over: Partial<SpatialSessionDeps> = {}) {
  const documents: SceneDocument[] = []
  const deps = {
    catalog: { userId: () => "grower", rooms: async () => null },
    open: async (document: SceneDocument) => {
      documents.push(document)
      return reply
    },
    saveExport: vi.fn(async () => undefined),
    warn: vi.fn(),
    expectsSessionClosed: false,
    ...over,
  }
  const devices = input.devices as unknown as DeviceRecord[]
  const run = () =>
    runSpatialSession({ ...input, objects: [...input.objects], cables: [], devices }, deps)
  return { documents, deps, run }
}

describe("a visit to the 3D editor", () => {
  it("gives the editor the area and takes its changes and its model back", async () => {
    const rooms = { listRooms: async () => [], quarantinedIds: () => [] }
    const { documents, deps, run } = session({
      catalog: { userId: () => "grower", rooms: async () => rooms },
    })
    const result = await run()
    const document = documents[0]
    expect(document?.catalog).toMatchObject({ v: 1, inUse: ["clay-pot", "led-panel"] })
    expect(document?.catalog?.store).toMatch(/^[0-9a-f]{32}$/)
    expect(document?.devices?.items).toEqual([
      { deviceId: "controller", name: "Tent", outputs: ["light_pct", "fan_in_pct", "fan_out_pct"] },
    ])
    expect(result).toMatchObject({ status: "closed", lost: false })
    expect(deps.saveExport).toHaveBeenCalledWith(
      "tent",
      expect.objectContaining({ glbSha256: sha }),
      "out/sala.glb",
    )
  })

  it("keeps the changes when the exported model is of another area", async () => {
    const { deps, run } = session({
      open: async () => ({ ...reply, overviewExport: exportOf("cellar"), outputLost: true }),
    })
    expect(await run()).toMatchObject({ lost: true, changes: { objectsChanged: true } })
    expect(deps.saveExport).not.toHaveBeenCalled()
  })

  it("tells a missing editor from a failing one", async () => {
    expect(await session({ open: async () => false }).run()).toEqual({ status: "unavailable" })
    const error = new Error("crashed")
    const failing = session({ open: () => Promise.reject(error) })
    expect(await failing.run()).toEqual({ status: "failed", error })
  })

  it("sends no catalogue once somebody else has signed in", async () => {
    const users = ["grower", "neighbour"]
    const { documents, run } = session({
      catalog: { userId: () => users.shift() ?? null, rooms: async () => null },
    })
    await run()
    expect(documents[0]).not.toHaveProperty("catalog")
  })
})
