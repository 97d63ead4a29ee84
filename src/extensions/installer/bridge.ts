import { registerPlugin } from "@capacitor/core"
import { getDesktopBridge } from "@/core/platform"

export interface InstallRequest {
  requestId: string
  moduleSlug: string
  channel: string
}
type OnProgress = (event: unknown) => void

/** What the app asks of whichever installer its host brings. */
interface ModuleInstaller {
  catalog(): Promise<unknown>
  refreshCatalog(): Promise<unknown>
  installModule(request: InstallRequest): Promise<unknown>
  uninstallModule(options: { moduleSlug: string }): Promise<unknown>
  entryPoint(options: { moduleSlug: string; channel: string }): Promise<{ entryPoint: string }>
  cancel(options: { requestId: string }): Promise<unknown>
  addListener(
    event: "installProgress",
    listener: OnProgress,
  ): Promise<{ remove(): Promise<void> | void }>
}

export const CONFIG_UNAVAILABLE = "CONFIG_UNAVAILABLE"

/**
 * Rejects instead of throwing at once, so a browser's failure reaches the caller's await like that
 * of a real installer.
 */
const unavailable = async (): Promise<never> => {
  throw Object.assign(new Error(CONFIG_UNAVAILABLE), { code: CONFIG_UNAVAILABLE })
}

/** A plain browser has no installer. */
const BROWSER_INSTALLER: ModuleInstaller = {
  catalog: unavailable,
  refreshCatalog: unavailable,
  installModule: unavailable,
  uninstallModule: unavailable,
  entryPoint: unavailable,
  // Cancelling and listening succeed quietly in a browser, so a progress subscription can start
  // and stop there without an error.
  cancel: async () => undefined,
  addListener: async () => ({ remove: () => undefined }),
}

const plugin = registerPlugin<ModuleInstaller>("ModulePackageInstaller", {
  web: () => BROWSER_INSTALLER,
})

type DesktopAnswer =
  { ok: true; value: unknown } | { ok: false; message?: string; code?: string } | undefined

async function callDesktop<Value>(method: string, args?: unknown): Promise<Value> {
  // The assertions hold because moduleInstaller hands out desktopInstaller after it has found
  // `ombrix` on the bridge.
  const answer = (await getDesktopBridge()!.ombrix!.call(method, args)) as DesktopAnswer
  if (answer?.ok) return answer.value as Value
  // An undefined answer counts as a failure too: the error then has an empty message and an
  // undefined code.
  throw Object.assign(new Error(answer?.message), { code: answer?.code })
}

const desktopInstaller: ModuleInstaller = {
  catalog: () => callDesktop("catalog"),
  refreshCatalog: () => callDesktop("refreshCatalog"),
  installModule: (request) => callDesktop("installModule", request),
  uninstallModule: (options) => callDesktop("uninstallModule", options),
  entryPoint: (options) => callDesktop("entryPoint", options),
  cancel: (options) => callDesktop("cancel", options),
  // The event's name is dropped because the bridge has a separate call for progress; what that
  // call returns becomes `remove`.
  addListener: async (_event, listener) => ({
    remove: getDesktopBridge()!.ombrix!.onProgress(listener),
  }),
}

/**
 * The bridge is looked up at each call, not once when the module loads.
 */
export function moduleInstaller(): ModuleInstaller {
  return getDesktopBridge()?.ombrix ? desktopInstaller : plugin
}
