// Writes the rooms of the preview page: npx tsx tests/rooms/write.ts
import { createHash } from "node:crypto"
import { writeFileSync } from "node:fs"
import { exportGrowRoom } from "./growRoom.ts"
import { growRoom, tent } from "./rooms.ts"

for (const [name, build] of Object.entries({ tent, growRoom })) {
  const { room, objects } = build("preview")
  const { glb, meta } = exportGrowRoom(room, objects)
  const glbSha256 = createHash("sha256").update(glb).digest("hex")
  const folder = new URL("../../src/areas/stage/preview/", import.meta.url)
  writeFileSync(new URL(`${name}.glb`, folder), glb)
  const description = { ...meta, areaId: "preview", glbSha256, glbBytes: glb.length }
  writeFileSync(new URL(`${name}.json`, folder), `${JSON.stringify(description)}\n`)
}
