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

const loadPlugin = async () => (await import("@capawesome/capacitor-live-update")).LiveUpdate

export const realClient: UpdateClient = {
  fetch: (address, options) => fetch(address, options),
  getCurrentBundle: async () => (await loadPlugin()).getCurrentBundle(),
  getAppInfo: () => App.getInfo(),
  downloadBundle: async (bundle) => (await loadPlugin()).downloadBundle(bundle),
  setNextBundle: async (bundle) => (await loadPlugin()).setNextBundle(bundle),
  reload: async () => (await loadPlugin()).reload(),
  isNativePlatform: () => getPlatformKind() === "native",
}

export async function onDownloadProgress(
  listener: (progress: number) => void,
): Promise<() => void> {
  const plugin = await loadPlugin()
  const handle = await plugin.addListener("downloadBundleProgress", ({ progress }) =>
    listener(progress),
  )
  return () => void handle.remove()
}
