import type { CallDevice } from "./deviceOverHttp"

interface Release {
  channel: string
  moduleSemver: string
}
interface Listed {
  slug: string
  channels: Release[]
}
interface ModulePackage {
  moduleSemver: string
  entryPoint: string
  files: Record<string, string>
}
/** With what the catalogue said of it: the app lists it also without a network. */
type Installed = Record<string, Release & { entryPoint: string; listed: Listed }>

// Long enough to see the progress, as with a real network.
const pause = () => new Promise((resolve) => setTimeout(resolve, 150))

async function download<Answer>(path: string): Promise<Answer> {
  const answer = await fetch(`/module-packages${path}`)
  if (answer.ok) return answer.json()
  throw Object.assign(new Error(await answer.text()), { code: "DOWNLOAD_FAILED" })
}

/** Downloads modules from the local service and keeps them on the device. */
export function createModuleInstaller(device: CallDevice, onProgress: (event: unknown) => void) {
  const files = (method: string, path: string, options = {}) =>
    device("files", method, { path, directory: "MODULES", encoding: "utf8", ...options })

  async function readInstalled(): Promise<Installed> {
    const file = await files("readFile", "installed.json").catch(() => null)
    return file ? JSON.parse((file as { data: string }).data) : {}
  }
  const write = (path: string, data: string) => files("writeFile", path, { data, recursive: true })

  const listedModules = async () => (await download<{ modules: Listed[] }>("")).modules

  async function catalog() {
    const installed = await readInstalled()
    const modules = await listedModules().catch((error) => {
      const known = Object.values(installed).flatMap(({ listed }) => listed ?? [])
      if (known.length > 0) return known
      throw error
    })
    return {
      modules: modules.map((listed) => {
        const own = installed[listed.slug]
        return own
          ? {
              ...listed,
              installed: true,
              installedChannel: own.channel,
              installedSemver: own.moduleSemver,
            }
          : { ...listed, installed: false }
      }),
    }
  }

  return {
    catalog,
    refreshCatalog: catalog,
    async installModule(request: { requestId: string; moduleSlug: string; channel: string }) {
      const { requestId, moduleSlug, channel } = request
      const { moduleSemver, entryPoint, files } = await download<ModulePackage>(`/${moduleSlug}`)
      const totalBytes = JSON.stringify(files).length
      for (const part of [0.25, 0.5, 0.75, 1]) {
        const downloadedBytes = Math.round(totalBytes * part)
        onProgress({ moduleSlug, requestId, totalBytes, downloadedBytes })
        await pause()
      }
      const listed = (await listedModules()).find(({ slug }) => slug === moduleSlug)!
      for (const [path, text] of Object.entries(files)) await write(`${moduleSlug}/${path}`, text)
      const installed = await readInstalled()
      installed[moduleSlug] = { channel, moduleSemver, entryPoint, listed }
      await write("installed.json", JSON.stringify(installed))
    },
    async uninstallModule({ moduleSlug }: { moduleSlug: string }) {
      const { [moduleSlug]: _, ...kept } = await readInstalled()
      await write("installed.json", JSON.stringify(kept))
      await files("rmdir", moduleSlug, { recursive: true })
    },
    async entryPoint({ moduleSlug }: { moduleSlug: string }) {
      return { entryPoint: (await readInstalled())[moduleSlug]?.entryPoint }
    },
    cancel: async () => undefined,
  }
}
