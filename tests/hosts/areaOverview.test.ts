import { mkdirSync, mkdtempSync, readdirSync, readFileSync, writeFileSync } from "node:fs"
import { tmpdir } from "node:os"
import { join } from "node:path"
import { expect, it, vi } from "vitest"
import { createDevice } from "./device"
import { installPhone } from "./phone"

// The first load compiles every module it reaches.
vi.setConfig({ testTimeout: 30_000 })

it("replaces an area's 3D model without ever leaving its description half written", async () => {
  const folder = mkdtempSync(join(tmpdir(), "caldrimo-test-"))
  const device = createDevice(folder)
  installPhone((part, method, ...args) => device.call({ part, method, args }))
  const { areaFileOps, publishAreaOverview } = await import("@/core/areaFiles")

  const cache = join(folder, "files/CACHE")
  const overview = join(folder, "files/DATA/areas/a1/overview")
  mkdirSync(cache, { recursive: true })
  writeFileSync(join(cache, "export.glb"), "model")
  const metaOf = (letter: string) => ({ glbSha256: letter.repeat(64) })
  const described = () => JSON.parse(readFileSync(join(overview, "meta.json"), "utf8"))

  await publishAreaOverview("a1", metaOf("a"), "export.glb")
  const failing = { ...areaFileOps, rename: () => Promise.reject(new Error("disk full")) }
  await expect(publishAreaOverview("a1", metaOf("b"), "export.glb", failing)).rejects.toThrow()
  expect(described()).toEqual(metaOf("a"))
  expect(readdirSync(overview)).toContain(`sala-${"a".repeat(12)}.glb`)

  await publishAreaOverview("a1", metaOf("c"), "export.glb")
  expect(described()).toEqual(metaOf("c"))
  expect(readdirSync(overview).sort()).toEqual(["meta.json", `sala-${"c".repeat(12)}.glb`])
})
