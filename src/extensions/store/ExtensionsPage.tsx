import { Search } from "lucide-react"
import { useMemo, useState } from "react"
import { useNavigate } from "react-router"
import { ErrorState, Input, Tabs, TabsList, TabsTrigger } from "@/core/ui"
import { CardGrid } from "@/extensions/cards"
import { type ExtensionRecord, useExtensions } from "@/extensions/catalogue"
import { useTranslation } from "@/i18n"
import { ExtensionCategorySection } from "./ExtensionCategorySection"
import { ExtensionStoreHero } from "./ExtensionStoreHero"
import { ExtensionStoreLoading } from "./ExtensionStoreLoading"
import { ExtensionsEmptyState } from "./ExtensionsEmptyState"
import { LogicEnginePromoBanner } from "./LogicEnginePromoBanner"
import { categoriesOf, isSearching, searchExtensions } from "./model/storeLists"

const STORE_TABS = ["discover", "installed", "updates"] as const
type StoreTab = (typeof STORE_TABS)[number]

export function ExtensionsPage() {
  const { t } = useTranslation()
  const { extensions, isLoading, hasFailed, retry } = useExtensions()
  return (
    <div className="mx-auto w-full max-w-7xl p-card sm:p-6" data-testid="extension-store">
      <h1 className="sr-only">{t("extensions.title")}</h1>
      {isLoading ? (
        <ExtensionStoreLoading />
      ) : hasFailed ? (
        <ErrorState onRetry={retry} />
      ) : (
        <Store extensions={extensions} />
      )}
    </div>
  )
}

function Store({ extensions }: { extensions: ExtensionRecord[] }) {
  const { t } = useTranslation()
  const navigate = useNavigate()
  const [query, setQuery] = useState("")
  const [tab, setTab] = useState<StoreTab>("discover")
  const active = extensions.filter(({ tenant_status }) => tenant_status === "active")
  const openDetail = (slug: string) => void navigate(`/extensions/${encodeURIComponent(slug)}`)
  const labels: Record<StoreTab, string> = {
    discover: t("extensions.tab_discover"),
    installed: `${t("extensions.tab_installed")} (${active.length})`,
    updates: t("extensions.tab_updates"),
  }

  return (
    <div className="space-y-6">
      <ExtensionStoreHero extensions={extensions} onExplore={openDetail} />
      <div className="flex flex-wrap items-center gap-3">
        <Tabs value={tab} onValueChange={(next) => setTab(next as StoreTab)} className="max-w-full">
          <TabsList>
            {STORE_TABS.map((one) => (
              // The content below changes with the search too, so it is no panel of one tab.
              <TabsTrigger key={one} value={one} aria-controls={undefined}>
                {labels[one]}
              </TabsTrigger>
            ))}
          </TabsList>
        </Tabs>
        <div className="relative min-w-0 flex-1 basis-56 sm:max-w-xs">
          <Search
            aria-hidden="true"
            className="pointer-events-none absolute top-1/2 left-[12px] size-[16px] -translate-y-1/2 text-muted-foreground"
          />
          <Input
            type="search"
            data-testid="extension-search"
            aria-label={t("extensions.search_placeholder")}
            placeholder={t("extensions.search_placeholder")}
            value={query}
            onChange={(event) => setQuery(event.target.value)}
            className="h-11 pl-[36px]"
          />
        </div>
      </div>
      {isSearching(query) ? (
        <Cards
          extensions={searchExtensions(extensions, query)}
          query={query}
          onCardClick={openDetail}
        />
      ) : tab === "discover" ? (
        <Discover extensions={extensions} onCardClick={openDetail} />
      ) : tab === "installed" ? (
        <Cards extensions={active} onCardClick={openDetail} />
      ) : (
        <p className="py-12 text-center text-muted-foreground">{t("extensions.all_up_to_date")}</p>
      )}
    </div>
  )
}

type ListProps = { extensions: ExtensionRecord[]; onCardClick: (slug: string) => void }

function Cards({ query, ...list }: ListProps & { query?: string }) {
  return list.extensions.length > 0 ? (
    <CardGrid {...list} />
  ) : (
    <ExtensionsEmptyState query={query} />
  )
}

function Discover({ extensions, onCardClick }: ListProps) {
  const categories = useMemo(() => categoriesOf(extensions), [extensions])
  if (extensions.length === 0) return <ExtensionsEmptyState />
  return (
    <>
      <LogicEnginePromoBanner onCta={() => onCardClick("logic_engine")} />
      {categories.map((group) => (
        <ExtensionCategorySection key={group.category} {...group} onCardClick={onCardClick} />
      ))}
    </>
  )
}
