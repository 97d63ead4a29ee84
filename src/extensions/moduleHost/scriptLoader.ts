import { moduleFolder, moduleGlobalName } from "./model/addresses"

const MODULE_LOAD_TIMEOUT_MS = 15_000

const inFlight = new Map<string, Promise<void>>()

/** Resolves once the script has run. It stays in the page, so that later calls find it there. */
export function loadModuleScript(address: string): Promise<void> {
  const known = inFlight.get(address)
  if (known) return known
  const existing = moduleScripts().find(({ dataset }) => dataset.ombrixSrc === address)
  if (existing?.dataset.ombrixLoaded === "true") return Promise.resolve()
  const loading = load(address, existing ?? document.createElement("script")).finally(() => {
    if (inFlight.get(address) === loading) inFlight.delete(address)
  })
  inFlight.set(address, loading)
  return loading
}

function load(address: string, script: HTMLScriptElement): Promise<void> {
  return new Promise((resolve, reject) => {
    const fail = (reason: string) => {
      clearTimeout(timer)
      script.remove()
      reject(new Error(`${reason} cargando el bundle del modulo`))
    }
    const timer = setTimeout(() => fail("timeout"), MODULE_LOAD_TIMEOUT_MS)
    script.onload = () => {
      clearTimeout(timer)
      script.dataset.ombrixLoaded = "true"
      resolve()
    }
    script.onerror = () => fail("error")
    script.async = true
    script.dataset.ombrixSrc = address
    script.src = address
    if (!script.isConnected) document.head.append(script)
  })
}

const moduleScripts = () => [
  ...document.querySelectorAll<HTMLScriptElement>("script[data-ombrix-src]"),
]

/** Lets the next opening load the module afresh: its files on the device have changed. */
export function forgetModule(slug: string): void {
  for (const script of moduleScripts()) {
    if (script.dataset.ombrixSrc?.startsWith(moduleFolder(slug))) script.remove()
  }
  // A global that was declared with `var` can't be deleted.
  Object.assign(window, { [moduleGlobalName(slug)]: undefined })
}
