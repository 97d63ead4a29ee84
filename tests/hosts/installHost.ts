import { mkdtempSync, rmSync } from "node:fs"
import { tmpdir } from "node:os"
import { join } from "node:path"
import type { BrowserContext } from "playwright-core"
import { build, type Rolldown } from "vite"
import { createDevice, isHostPath } from "./device"
import type { LanNetwork } from "./lan/network"

/**
 * Makes every page of the context a phone's or the desktop shell's, with a device of its own. Hosts
 * of one network can copy areas.
 */
export async function installHost(
  context: BrowserContext,
  host: "phone" | "desktop",
  network?: LanNetwork,
): Promise<void> {
  await context.addInitScript({ content: await bundle(`tests/hosts/${host}Page.ts`) })
  const folder = mkdtempSync(join(tmpdir(), "caldrimo-device-"))
  const device = createDevice(folder, { network })
  await context.route(
    ({ pathname }) => isHostPath(pathname),
    async (route) => {
      const request = route.request()
      const answer = await device.answer(new URL(request.url()).pathname, request.postData())
      const headers = { "Content-Type": answer.type, "Cache-Control": "no-cache" }
      // A page that waited for something may be gone by now.
      await route
        .fulfill({ status: answer.status, headers, body: answer.body })
        .catch(() => undefined)
    },
  )
  context.on("close", () => {
    device.close()
    rmSync(folder, { recursive: true, force: true })
  })
}

/** A module of ours, with everything it imports, as a script for `addInitScript`. */
export async function bundle(entry: string): Promise<string> {
  const built = (await build({
    configFile: false,
    logLevel: "error",
    build: { write: false, rolldownOptions: { input: entry, output: { format: "iife" } } },
  })) as Rolldown.RolldownOutput
  return built.output[0].code
}
