/*
 * Shows the module catalogue as a grid of cards, with a detail sheet and a full-screen host for an
 * opened module. The store supplies the catalogue entries and the operations on them; the page
 * joins the two per slug through moduleCardView and hands the result to cards and sheet alike.
 * Clicks go back to the store as install, uninstall or reload, while which module is selected or
 * opened is state of this page alone.
 */
import { Blocks } from "lucide-react"
import { useEffect, useState } from "react"
import { features } from "@/core/config"
import { isLocalSqliteAvailable } from "@/core/sqlite"
import { EmptyState, ErrorState, Notice, PageHeader, Spinner } from "@/core/ui"
import {
  installTargetChannel,
  type ModuleCatalogEntry,
  preferredChannel,
} from "@/extensions/installer"
import { CROP_MODULE } from "@/extensions/moduleHost"
import { useTranslation } from "@/i18n"
import { ModuleCard } from "./ModuleCard"
import { ModuleDetailSheet } from "./ModuleDetailSheet"
import { ModuleHostOverlay } from "./ModuleHostOverlay"
import { moduleCardView } from "./model/moduleCardView"
import { useModuleInstallStore } from "./moduleStore"

/** The crop module keeps its data in a local database. */
function isOffered({ slug }: ModuleCatalogEntry): boolean {
  // Other slugs pass at once; this one needs both the feature flag and an available local SQLite,
  // or it is left out of the grid and the sheet.
  return slug !== CROP_MODULE || (features.ombricrop && isLocalSqliteAvailable())
}

export function OmbriXPage() {
  const { t } = useTranslation()
  const store = useModuleInstallStore()
  const { loadCatalog, teardown } = store
  // Holds a slug, not an entry, so the sheet follows the store: the module is looked up again on
  // each render, and a slug no longer listed gives null.
  const [selectedSlug, setSelectedSlug] = useState<string | null>(null)
  // The channel is fixed at opening, so a catalogue reload while the module is open doesn't change
  // what the overlay was given.
  const [opened, setOpened] = useState<{ slug: string; channel: string } | null>(null)

  useEffect(() => {
    void loadCatalog()
    // Leaving the page asks for the progress subscription to end; the store declines while an
    // install is running.
    return () => void teardown()
  }, [loadCatalog, teardown])

  const modules = store.entries.filter(isOffered).map((entry) => {
    const own = store.bySlug[entry.slug]
    return {
      entry,
      state: moduleCardView(entry, own),
      uninstallError: own?.errorCode === "UNINSTALL_FAILED",
      onInstall() {
        // An installed module is updated on its target channel, a new one goes to the preferred
        // channel. Without a release nothing is requested.
        const release = entry.installed ? installTargetChannel(entry) : preferredChannel(entry)
        if (release) void store.install(entry.slug, release.channel)
      },
      onOpen() {
        const channel = installTargetChannel(entry)?.channel
        setSelectedSlug(null)
        if (channel) setOpened({ slug: entry.slug, channel })
      },
    }
  })

  return (
    <div
      data-testid="ombrix-page"
      className="mx-auto flex min-h-full w-full max-w-7xl flex-col gap-6 p-4 sm:p-6"
    >
      <PageHeader
        title={t("ombrix.title", "OmbriX")}
        description={t("ombrix.subtitle", "Apps that live inside your device")}
      />
      {modules.length > 0 && store.catalog === "failed" && (
        <Notice action={{ label: t("common.try_again"), run: () => void loadCatalog() }}>
          {t("common.outdated")}
        </Notice>
      )}
      {modules.length > 0 ? (
        <ul
          data-testid="ombrix-grid"
          className="grid grid-cols-[repeat(auto-fill,minmax(min(320px,100%),1fr))] gap-4"
        >
          {modules.map(({ entry, state, onInstall, onOpen }) => (
            <li key={entry.slug}>
              <ModuleCard
                entry={entry}
                cardState={state}
                onInstall={onInstall}
                onOpen={onOpen}
                onSelect={() => setSelectedSlug(entry.slug)}
              />
            </li>
          ))}
        </ul>
      ) : store.catalog === "loading" ? (
        <Spinner label={t("common.loading")} className="m-auto size-7" />
      ) : store.catalog === "failed" ? (
        <ErrorState className="flex-1" onRetry={() => void loadCatalog()} />
      ) : (
        <EmptyState
          className="flex-1"
          data-testid="ombrix-empty"
          icon={<Blocks aria-hidden="true" />}
          title={t("ombrix.empty")}
        />
      )}
      <ModuleDetailSheet
        module={modules.find(({ entry }) => entry.slug === selectedSlug) ?? null}
        onClose={() => setSelectedSlug(null)}
        onUninstall={(slug) => void store.uninstall(slug)}
      />
      {opened && <ModuleHostOverlay {...opened} onClose={() => setOpened(null)} />}
    </div>
  )
}
