import { mkdtempSync, rmSync } from "node:fs"
import { tmpdir } from "node:os"
import { join } from "node:path"
import type { BrowserContext } from "playwright-core"
import { build, type Rolldown } from "vite"
import { createDevice, isHostPath } from "./device"

/** Makes every page of the context a phone's or the desktop shell's, with a device of its own. */
export async function installHost(
  context: BrowserContext,
  host: "phone" | "desktop",
): Promise<void> {
  await context.addInitScript({ content: await bundle(`tests/hosts/${host}Page.ts`) })
  const folder = mkdtempSync(join(tmpdir(), "caldrimo-device-"))
  const device = createDevice(folder)
  await context.route(
    ({ pathname }) => isHostPath(pathname),
    async (route) => {
      const request = route.request()
      const answer = await device.answer(new URL(request.url()).pathname, request.postData())
      const headers = { "Content-Type": answer.type, "Cache-Control": "no-cache" }
      await route.fulfill({ status: answer.status, headers, body: answer.body })
    },
  )
  context.on("close", () => {
    device.close()
    rmSync(folder, { recursive: true, force: true })
  })
}

async function bundle(entry: string): Promise<string> {
  const built = (await build({
    configFile: false,
    logLevel: "error",
    build: { write: false, rolldownOptions: { input: entry, output: { format: "iife" } } },
  })) as Rolldown.RolldownOutput
  return built.output[0].code
}
