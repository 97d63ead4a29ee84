import { createHash } from "node:crypto"
import { mkdir, writeFile } from "node:fs/promises"
import { join } from "node:path"
import type { PlacedObject } from "../rooms/growRoom.ts"
import { tent } from "../rooms/rooms.ts"

interface Scene {
  areaId: string
  room: { width: number; height: number; depth: number }
  objects: { id: string; assetId: string; position: [number, number, number] }[]
  devices?: { items: { deviceId: string; outputs: string[] }[] }
}

const MODEL = "editor_out/room.glb"

/** Stands in for the 3D editor: each visit puts the plants and the lamp of a tent in the area. */
export function createSpatialEditor(cacheFolder: string) {
  async function visit(text: string) {
    const { areaId, room, objects, devices }: Scene = JSON.parse(text)
    // The 3D library loads slowly, and the development server starts with this file.
    const { exportGrowRoom } = await import("../rooms/growRoom.ts")
    const lampOwner = devices?.items.find(({ outputs }) => outputs.includes("light_pct"))
    const missing = tent(lampOwner?.deviceId ?? "").objects.filter(
      ({ id }) => !objects.some((object) => object.id === id),
    )
    const { glb, meta } = exportGrowRoom(room, [...objects, ...missing])
    const glbSha256 = createHash("sha256").update(glb).digest("hex")
    return {
      glb,
      reply: { transforms: writeLog(areaId, missing), brokenLines: 0, outputUnreadable: false },
      described: {
        metaJson: JSON.stringify({ ...meta, areaId, glbSha256, glbBytes: glb.length }),
        glbBytes: glb.length,
        glbSha256,
      },
    }
  }

  return {
    async openOnPhone(scene: string) {
      const { glb, reply, described } = await visit(scene)
      await mkdir(join(cacheFolder, "editor_out"), { recursive: true })
      await writeFile(join(cacheFolder, MODEL), glb)
      return { ...reply, overview: { ...described, glbPath: MODEL } }
    },
    async openOnDesktop(scene: string) {
      const { glb, reply, described } = await visit(scene)
      const glbBase64 = Buffer.from(glb).toString("base64")
      return { ...reply, overview: { ...described, glbBase64 } }
    },
  }
}

function writeLog(areaId: string, placed: readonly PlacedObject[]): object[] {
  const messages: object[] = placed.flatMap(({ id, assetId, position, binding }) => [
    {
      type: "object.created",
      objectId: id,
      catalog: { assetId },
      transform: { position, rotation: [0, 0, 0], scale: [1, 1, 1] },
    },
    ...(binding?.deviceId ? [{ type: "object.bound", objectId: id, binding }] : []),
  ])
  messages.push({ type: "session.closed", lastSeq: messages.length })
  return messages.map((message, index) => ({
    seq: index + 1,
    protocolVersion: 3,
    areaId,
    ...message,
  }))
}
