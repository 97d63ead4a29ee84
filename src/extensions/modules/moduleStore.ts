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
  uninstallModuleSafely,
} from "@/extensions/installer"
import { forgetModule } from "@/extensions/moduleHost"

export interface ModuleInstallState {
  lifecycle: ModuleLifecycle
  installedChannel: string | null
  /** 0 to 100; null while the size of the download isn't known. */
  progressPct: number | null
  requestId: string | null
  errorCode: string | null
}

interface ModuleInstallStore {
  entries: ModuleCatalogEntry[]
  catalog: "loading" | "known" | "failed"
  bySlug: Partial<Record<string, ModuleInstallState>>
  loadCatalog(): Promise<void>
  install(slug: string, channel: string): Promise<void>
  uninstall(slug: string): Promise<void>
  /** For a page that closes. */
  teardown(): Promise<void>
}

const UNTOUCHED: ModuleInstallState = {
  lifecycle: "NOT_INSTALLED",
  installedChannel: null,
  progressPct: null,
  requestId: null,
  errorCode: null,
}

async function readCatalog(): Promise<ModuleCatalogEntry[]> {
  const installer = moduleInstaller()
  return (await installer.catalog().catch(() => installer.refreshCatalog())).modules
}

/** Lasts as long as the app runs: an install goes on when its page is left. */
export const useModuleInstallStore = create<ModuleInstallStore>((set, get) => {
  let lastCatalogRequest = 0
  const stateOf = (slug: string) => get().bySlug[slug] ?? UNTOUCHED

  function change(slug: string, members: Partial<ModuleInstallState>) {
    set(({ bySlug }) => ({
      bySlug: { ...bySlug, [slug]: { ...(bySlug[slug] ?? UNTOUCHED), ...members } },
    }))
  }

  /** What the catalogue itself would say only after its next reading. */
  function changeEntry(
    slug: string,
    membersOf: (entry: ModuleCatalogEntry) => Partial<ModuleCatalogEntry>,
  ) {
    set(({ entries }) => ({
      entries: entries.map((entry) =>
        entry.slug === slug ? { ...entry, ...membersOf(entry) } : entry,
      ),
    }))
  }

  const progress = createProgressSubscription((event) => {
    const { requestId } = stateOf(event.moduleSlug)
    if (requestId !== null && requestId === event.requestId) {
      change(event.moduleSlug, { progressPct: progressPercent(event) })
    }
  })

  return {
    entries: [],
    catalog: "loading",
    bySlug: {},

    async loadCatalog() {
      lastCatalogRequest += 1
      const request = lastCatalogRequest
      if (get().catalog === "failed") set({ catalog: "loading" })
      const answer = await readCatalog().then(
        (entries) => ({ entries, catalog: "known" as const }),
        (error) => {
          if (error?.code === CONFIG_UNAVAILABLE) return { entries: [], catalog: "known" as const }
          if (request === lastCatalogRequest) {
            logger.warn("[ombrix] catalogo no disponible tras refresh", error)
          }
          return { entries: [], catalog: "failed" as const }
        },
      )
      if (request === lastCatalogRequest) set(answer)
    },

    async install(slug, channel) {
      const { lifecycle } = stateOf(slug)
      if (isInstalling(lifecycle)) return
      // A retry and an update start over.
      const from = lifecycle === "ERROR" || lifecycle === "ACTIVE" ? "NOT_INSTALLED" : lifecycle
      if (!checkLifecycleTransition(from, "DOWNLOADING").ok) {
        change(slug, { lifecycle: "ERROR", errorCode: "INVALID_TRANSITION" })
        return
      }
      const requestId = crypto.randomUUID()
      change(slug, { lifecycle: "DOWNLOADING", requestId, progressPct: null, errorCode: null })
      await progress.start()
      const result = await installAndActivate({ requestId, moduleSlug: slug, channel })
      const ended = { progressPct: null, requestId: null }
      if (!result.ok) {
        change(slug, { ...ended, lifecycle: "ERROR", errorCode: result.code })
        return
      }
      forgetModule(slug)
      change(slug, { ...ended, lifecycle: "ACTIVE", installedChannel: channel })
      changeEntry(slug, ({ channels }) => ({
        installed: true,
        installedChannel: channel,
        installedSemver: channels.find((release) => release.channel === channel)?.moduleSemver,
      }))
      void get().loadCatalog()
    },

    async uninstall(slug) {
      if (!checkLifecycleTransition(stateOf(slug).lifecycle, "UNINSTALLING").ok) return
      change(slug, {
        lifecycle: "UNINSTALLING",
        errorCode: null,
        progressPct: null,
        requestId: null,
      })
      const result = await uninstallModuleSafely(slug)
      if (!result.ok) {
        logger.warn("[ombrix] desinstalacion fallida", result.code, result.detail)
        change(slug, { lifecycle: "ACTIVE", errorCode: "UNINSTALL_FAILED" })
        return
      }
      forgetModule(slug)
      change(slug, { lifecycle: "NOT_INSTALLED", installedChannel: null, errorCode: null })
      changeEntry(slug, () => ({ installed: false, installedChannel: null }))
      void get().loadCatalog()
    },

    async teardown() {
      // The running install still needs it, and so does the next visit.
      if (Object.values(get().bySlug).some((state) => state && isInstalling(state.lifecycle)))
        return
      await progress.stop()
    },
  }
})
