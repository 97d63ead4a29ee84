import { mkdirSync, readdirSync, readFileSync, writeFileSync } from "node:fs"
import { join } from "node:path"
import { expect, it } from "vitest"
import { createDevice } from "./device"
import { newFolder } from "./newFolder"
import { installPhone } from "./phone"

it("replaces an area's 3D model without ever leaving it half written", async () => {
  const folder = newFolder()
  const device = createDevice(folder)
  installPhone((part, method, ...args) => device.call({ part, method, args }))
  const { areaFileOps, publishAreaOverview } = await import("@/places/areaFiles")

  const cache = join(folder, "files/CACHE")
  const overview = join(folder, "files/DATA/areas/a1/overview")
  mkdirSync(cache, { recursive: true })
  writeFileSync(join(cache, "export.glb"), "model")
  const metaOf = (letter: string) => ({ glbSha256: letter.repeat(64) })
  const described = () => JSON.parse(readFileSync(join(overview, "meta.json"), "utf8"))

  await publishAreaOverview("a1", metaOf("a"), "export.glb")
  const full = () => Promise.reject(new Error("disk full"))
  const rename = (from: string, to: string) =>
    to.endsWith("meta.json") ? full() : areaFileOps.rename(from, to)
  const copyFromCache = (_from: string, to: string) => areaFileOps.writeText(to, "mo").then(full)
  for (const [letter, failing] of [
    ["b", { rename }],
    ["a", { copyFromCache }],
  ] as const) {
    const ops = { ...areaFileOps, ...failing }
    await expect(publishAreaOverview("a1", metaOf(letter), "export.glb", ops)).rejects.toThrow()
  }
  expect(described()).toEqual(metaOf("a"))
  expect(readFileSync(join(overview, `sala-${"a".repeat(12)}.glb`), "utf8")).toBe("model")

  await publishAreaOverview("a1", metaOf("c"), "export.glb")
  expect(described()).toEqual(metaOf("c"))
  expect(readdirSync(overview).sort()).toEqual(["meta.json", `sala-${"c".repeat(12)}.glb`])
})
