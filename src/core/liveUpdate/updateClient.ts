import { App, getPlatformKind } from "@/core/platform"

export interface BundleDownload {
  bundleId: string
  url: string
  checksum: string
  signature?: string
}

/** What an update needs of its host. */
export interface UpdateClient {
  fetch(address: string, options: RequestInit): Promise<Response>
  getCurrentBundle(): Promise<{ bundleId: string | null }>
  getAppInfo(): Promise<{ version: string }>
  downloadBundle(bundle: BundleDownload): Promise<void>
  setNextBundle(bundle: { bundleId: string }): Promise<void>
  reload(): Promise<void>
  isNativePlatform(): boolean
}

// A promise of the plugin itself would take it for another promise: it answers to every name.
const load = () => import("@capawesome/capacitor-live-update")

export const realClient: UpdateClient = {
  fetch: (address, options) => fetch(address, options),
  getCurrentBundle: async () => (await load()).LiveUpdate.getCurrentBundle(),
  getAppInfo: () => App.getInfo(),
  // The phone never deletes a bundle by itself, and refuses to download one that it has.
  async downloadBundle(bundle) {
    const { LiveUpdate } = await load()
    const running = await LiveUpdate.getCurrentBundle()
    const next = await LiveUpdate.getNextBundle()
    if (bundle.bundleId === next.bundleId) return
    const { bundleIds } = await LiveUpdate.getDownloadedBundles()
    for (const bundleId of bundleIds) {
      const isUsed = bundleId === running.bundleId || bundleId === next.bundleId
      if (!isUsed) await LiveUpdate.deleteBundle({ bundleId })
    }
    await LiveUpdate.downloadBundle(bundle)
  },
  setNextBundle: async (bundle) => (await load()).LiveUpdate.setNextBundle(bundle),
  reload: async () => (await load()).LiveUpdate.reload(),
  isNativePlatform: () => getPlatformKind() === "native",
}

export async function onDownloadProgress(
  listener: (progress: number) => void,
): Promise<() => void> {
  const { LiveUpdate } = await load()
  const handle = await LiveUpdate.addListener("downloadBundleProgress", ({ progress }) =>
    listener(progress),
  )
  return () => void handle.remove()
}
