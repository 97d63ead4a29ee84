/*
 * Loads a module's script and renders its default export into a container as a React root of its
 * own. The installer names the script, the loader runs it, and the bundle is then read from a
 * global named after the slug. The crop module has extra steps: it is initialized before it
 * renders and disposed of after it unmounts. Cancelling is checked between the steps, because the
 * work already under way isn't interrupted.
 */
import type { ComponentType } from "react"
import { createRoot } from "react-dom/client"
import { logger } from "@/core/log"
import { ErrorBoundary } from "@/core/ui"
import { moduleInstaller } from "@/extensions/installer"
import { createModuleHostRuntime, getModuleHostRuntime } from "./hostRuntime"
import { isModuleSlug, isSafeEntryPoint, moduleFolder, moduleGlobalName } from "./model/addresses"
import { isRenderableComponentType } from "./model/componentType"
import { buildModuleHost, type ModuleHost, moduleIdentitySnapshot } from "./moduleHost"
import { forgetModule, loadModuleScript } from "./scriptLoader"

/** The crop module alone works on a database that the app opens for it. */
export const CROP_MODULE = "ombricrop"

/**
 * Nothing guarantees what a script defines, so `default` and `initialize` stay unknown until they
 * have been checked.
 */
interface ModuleBundle {
  default?: unknown
  initialize?: unknown
  dispose?(): unknown
}

export interface MountedModule {
  /** Resolves once the module has let go of everything. */
  unmount(): Promise<void>
}

interface MountOptions {
  signal: AbortSignal
  runtime?: unknown
}

export async function mountModule(
  slug: string,
  channel: string,
  container: HTMLElement,
  { signal, runtime }: MountOptions,
): Promise<MountedModule> {
  throwIfCancelled(signal)
  if (!isModuleSlug(slug)) throw new Error(`slug de modulo invalido: ${slug}`)
  // The first mount creates the shared libraries, which must be on the window before a module's
  // script runs.
  const { ReadCacheProvider, readCache } = getModuleHostRuntime() ?? createModuleHostRuntime()
  const bundle = await loadBundle(slug, channel)
  // A script that finished loading stays in the page, so a later mount can use it even though this
  // one ends here.
  throwIfCancelled(signal)
  const Module = bundle.default as ComponentType<{ host: ModuleHost }>

  let host = buildModuleHost(slug, runtime)
  if (slug === CROP_MODULE) {
    await initialize(bundle, runtime)
    // The caller never gets a MountedModule when this throws, so nobody else could dispose of what
    // `initialize` set up.
    if (signal.aborted) await dispose(bundle)
    throwIfCancelled(signal)
    // The host is frozen, so a copy takes the snapshot in place of the live identity.
    host = { ...host, identity: moduleIdentitySnapshot() }
  }

  const root = createRoot(container)
  root.render(
    <ReadCacheProvider client={readCache}>
      <ErrorBoundary>
        <Module host={host} />
      </ErrorBoundary>
    </ReadCacheProvider>,
  )
  return {
    async unmount() {
      // React refuses to take a tree away while it draws another, and that is when screens close.
      await Promise.resolve()
      root.unmount()
      // Comes after the root is gone, so that no component still uses what is being closed.
      if (slug === CROP_MODULE) await dispose(bundle)
    },
  }
}

function throwIfCancelled(signal: AbortSignal) {
  if (signal.aborted) throw new DOMException("carga del modulo cancelada", "AbortError")
}

async function loadBundle(slug: string, channel: string): Promise<ModuleBundle> {
  const answer = await moduleInstaller().entryPoint({ moduleSlug: slug, channel })
  const entryPoint = answer?.entryPoint
  // The path becomes a script's address, so it is checked before it is joined to the folder.
  if (!isSafeEntryPoint(entryPoint)) throw new Error("entryPoint del manifest ausente o inseguro")
  await loadModuleScript(moduleFolder(slug) + entryPoint)
  const bundle = Reflect.get(window, moduleGlobalName(slug)) as ModuleBundle | undefined
  if (bundle && isRenderableComponentType(bundle.default)) return bundle
  // Otherwise the script would still count as loaded, and another try would find the same unusable
  // bundle.
  forgetModule(slug)
  throw new Error(`el modulo ${slug} no expone un componente default`)
}

async function initialize(bundle: ModuleBundle, runtime: unknown) {
  if (!runtime) throw new Error("Ombricrop OmbriX necesita el runtime local del host")
  if (typeof bundle.initialize !== "function") {
    throw new Error("Ombricrop OmbriX no expone initialize({ runtime })")
  }
  await bundle.initialize({ runtime })
}

/**
 * A module that fails to close is logged and not thrown, so neither an unmount nor a cancelled
 * mount fails because of it.
 */
async function dispose(bundle: ModuleBundle) {
  try {
    await bundle.dispose?.()
  } catch (error) {
    logger.warn("[ombrix] el modulo no se cerró bien", error)
  }
}
