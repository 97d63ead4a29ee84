import { mkdirSync } from "node:fs"
import { join } from "node:path"
import { createDeviceFiles } from "./deviceFiles.ts"
import { createDeviceSqlite } from "./deviceSqlite.ts"
import { createDesktopShell } from "./lan/desktopShell.ts"
import { createLanNetwork, type LanNetwork } from "./lan/network.ts"
import { createPhoneSender } from "./lan/phoneSender.ts"
import { createSpatialEditor } from "./spatialEditor.ts"

export interface DeviceCall {
  part: "sqlite" | "files" | "spatialEditor" | "lan" | "redIvav"
  method: string
  args: unknown[]
}

/** Where the app loads the scripts of installed modules from. */
const MODULES = "/ombrix-modules/"

export const isHostPath = (path: string) => path.startsWith("/__host/") || path.startsWith(MODULES)

export interface HostAnswer {
  status: number
  type: string
  body: string | Buffer
}

interface DeviceOptions {
  /** Devices that share a network can copy areas from one to the other. */
  network?: LanNetwork
  /** Called between two changes of a database swap; whatever it throws ends the swap there. */
  onSwapStep?: (step: string) => void
}

/** What lies behind a fake host: a device with a disk. Its pages reach it under /__host/<host>/. */
export function createDevice(
  folder: string,
  { network = createLanNetwork(), onSwapStep }: DeviceOptions = {},
) {
  mkdirSync(join(folder, "databases"), { recursive: true })
  const sqlite = createDeviceSqlite(join(folder, "databases"))
  const files = createDeviceFiles(join(folder, "files"))
  const spatialEditor = createSpatialEditor(join(folder, "files/CACHE"))
  const lan = createDesktopShell(join(folder, "databases"), { sqlite, network, onStep: onSwapStep })
  const redIvav = createPhoneSender(join(folder, "files/CACHE"), network)
  const parts = { sqlite, files, spatialEditor, lan, redIvav } as unknown as Record<
    DeviceCall["part"],
    Record<string, (...args: unknown[]) => unknown>
  >

  async function call({ part, method, args }: DeviceCall): Promise<unknown> {
    const operation = parts[part]?.[method]
    if (!operation) throw new Error(`The device has no ${part}.${method}`)
    return operation(...args)
  }

  async function answer(path: string, body: string | null): Promise<HostAnswer> {
    try {
      const [, address] = /^\/__host\/\w+\/files\/(.+)/.exec(path) ?? []
      if (address) {
        const file = await files.serve(decodeURIComponent(address))
        return { status: 200, type: "application/octet-stream", body: file }
      }
      if (path.startsWith(MODULES)) {
        const script = await files.serve(
          `MODULES/${decodeURIComponent(path.slice(MODULES.length))}`,
        )
        return { status: 200, type: "text/javascript", body: script }
      }
      const result = (await call(JSON.parse(body ?? ""))) ?? null
      return { status: 200, type: "application/json", body: JSON.stringify(result) }
    } catch (error) {
      return { status: 500, type: "text/plain", body: (error as Error).message }
    }
  }

  return { call, answer, close: () => sqlite.closeAll() }
}

export type Device = ReturnType<typeof createDevice>
