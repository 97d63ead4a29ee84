/*
 * Keeps the module catalogue and, per slug, the operation that is running or has failed. An
 * install or removal writes its stages through follow; success goes through finish, which deletes
 * the operation and patches the catalogue entry, so an entry without an operation is simply at
 * rest. Progress events come in over one subscription, started by install and stopped by teardown
 * when nothing is installing. A successful catalogue reading replaces the entries as a whole and
 * leaves the operations alone.
 */
import { create } from "zustand"
import { logger } from "@/core/log"
import {
  CONFIG_UNAVAILABLE,
  checkLifecycleTransition,
  createProgressSubscription,
  installAndActivate,
  isInstalling,
  type ModuleCatalogEntry,
  type ModuleLifecycle,
  moduleInstaller,
  progressPercent,
  readModules,
  uninstallModuleSafely,
} from "@/extensions/installer"
import { forgetModule } from "@/extensions/moduleHost"

/** What the installer does with a module, or failed to do. What is installed stands in the catalogue. */
export interface ModuleOperation {
  lifecycle: ModuleLifecycle
  /** 0 to 100; null while the size of the download isn't known. */
  progressPct: number | null
  /**
   * Ties progress events to this install; null outside a running one.
   */
  requestId: string | null
  errorCode: string | null
}

interface ModuleInstallStore {
  entries: ModuleCatalogEntry[]
  catalog: "loading" | "known" | "failed"
  bySlug: Partial<Record<string, ModuleOperation>>
  loadCatalog(): Promise<void>
  install(slug: string, channel: string): Promise<void>
  uninstall(slug: string): Promise<void>
  /** For a page that closes. */
  teardown(): Promise<void>
}

/**
 * A rejected or unreadable catalogue leads to one refresh; if that fails as well, the error
 * reaches the caller.
 */
async function readCatalog(): Promise<ModuleCatalogEntry[]> {
  const installer = moduleInstaller()
  return installer
    .catalog()
    .then(readModules)
    .catch(() => installer.refreshCatalog().then(readModules))
}

/** Lasts as long as the app runs: an install goes on when its page is left. */
export const useModuleInstallStore = create<ModuleInstallStore>((set, get) => {
  // Readings can overlap, as finish starts one without waiting; only the newest may write its
  // answer.
  let lastCatalogRequest = 0
  const lifecycleOf = (slug: string) => get().bySlug[slug]?.lifecycle ?? "NOT_INSTALLED"

  function follow(
    slug: string,
    members: Partial<ModuleOperation> & Pick<ModuleOperation, "lifecycle">,
  ) {
    // Fields not passed go back to null, so a failed install loses its request id and later events
    // for it no longer match.
    const operation = { progressPct: null, requestId: null, errorCode: null, ...members }
    set(({ bySlug }) => ({ bySlug: { ...bySlug, [slug]: operation } }))
  }

  /** The catalogue itself would tell what has changed only after its next reading. */
  function finish(
    slug: string,
    membersOf: (entry: ModuleCatalogEntry) => Partial<ModuleCatalogEntry>,
  ) {
    forgetModule(slug)
    set(({ bySlug: { [slug]: _, ...bySlug }, entries }) => ({
      bySlug,
      entries: entries.map((entry) =>
        entry.slug === slug ? { ...entry, ...membersOf(entry) } : entry,
      ),
    }))
    void get().loadCatalog()
  }

  const progress = createProgressSubscription((event) => {
    const running = get().bySlug[event.moduleSlug]
    if (running?.requestId === event.requestId) {
      follow(event.moduleSlug, { ...running, progressPct: progressPercent(event) })
    }
  })

  return {
    entries: [],
    catalog: "loading",
    bySlug: {},

    async loadCatalog() {
      lastCatalogRequest += 1
      const request = lastCatalogRequest
      // A known catalogue stays known while it is read again; only a failure is turned back into
      // loading.
      if (get().catalog === "failed") set({ catalog: "loading" })
      const answer = await readCatalog().then(
        (entries) => ({ entries, catalog: "known" as const }),
        (error) => {
          if (error?.code === CONFIG_UNAVAILABLE) return { entries: [], catalog: "known" as const }
          if (request === lastCatalogRequest) {
            logger.warn("[ombrix] catalogo no disponible tras refresh", error)
          }
          // Installed modules open without a network.
          return { catalog: "failed" as const }
        },
      )
      // A failed answer has no entries member, so the merge keeps the entries already held.
      if (request === lastCatalogRequest) set(answer)
    },

    async install(slug, channel) {
      const lifecycle = lifecycleOf(slug)
      if (isInstalling(lifecycle)) return
      // A retry and an update start over.
      const from = lifecycle === "ERROR" || lifecycle === "ACTIVE" ? "NOT_INSTALLED" : lifecycle
      if (!checkLifecycleTransition(from, "DOWNLOADING").ok) {
        follow(slug, { lifecycle: "ERROR", errorCode: "INVALID_TRANSITION" })
        return
      }
      const requestId = crypto.randomUUID()
      // Set before the first await: a second click finds DOWNLOADING and returns at isInstalling,
      // so one request is sent.
      follow(slug, { lifecycle: "DOWNLOADING", requestId })
      // Listening begins before the installer is called, so that early progress isn't missed.
      await progress.start()
      const result = await installAndActivate({ requestId, moduleSlug: slug, channel })
      if (!result.ok) {
        follow(slug, { lifecycle: "ERROR", errorCode: result.code })
        return
      }
      // The version comes from the entry as it stands when the install ends; it is undefined if
      // the channel isn't listed.
      finish(slug, ({ channels }) => ({
        installed: true,
        installedChannel: channel,
        installedSemver: channels.find((release) => release.channel === channel)?.moduleSemver,
      }))
    },

    async uninstall(slug) {
      if (!checkLifecycleTransition(lifecycleOf(slug), "UNINSTALLING").ok) return
      follow(slug, { lifecycle: "UNINSTALLING" })
      const result = await uninstallModuleSafely(slug)
      if (!result.ok) {
        logger.warn("[ombrix] desinstalacion fallida", result.code, result.detail)
        // ACTIVE, not ERROR: the module is still installed, and ERROR would make the card offer a
        // retry, which installs.
        follow(slug, { lifecycle: "ACTIVE", errorCode: "UNINSTALL_FAILED" })
        return
      }
      finish(slug, () => ({ installed: false, installedChannel: null }))
    },

    async teardown() {
      // The running install still needs it, and so does the next visit.
      if (Object.values(get().bySlug).some((state) => state && isInstalling(state.lifecycle)))
        return
      await progress.stop()
    },
  }
})
