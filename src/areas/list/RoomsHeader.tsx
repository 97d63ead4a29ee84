import { Search, X } from "lucide-react"
import { useState } from "react"
import { AddButton, Button, InfoSheet, Input } from "@/core/ui"
import { i18n, useTranslation } from "@/i18n"

interface RoomsHeaderProps {
  onAddClick: () => void
  searchQuery: string
  onSearchChange: (query: string) => void
  /** Unknown while the areas load. */
  count: number | null
}

const ROOMS_INFO_SECTIONS = ["what_it_is", "what_for", "how_to_use", "example", "more"] as const

export function RoomsHeader({ onAddClick, searchQuery, onSearchChange, count }: RoomsHeaderProps) {
  const { t } = useTranslation()
  const [isSearching, setIsSearching] = useState(false)
  const toggleSearch = () => {
    if (isSearching) onSearchChange("")
    setIsSearching(!isSearching)
  }
  const searchLabel = isSearching
    ? t("rooms.search_close", "Close search")
    : t("rooms.search_areas", "Search areas")
  return (
    <header data-testid="rooms-header" className="flex flex-col gap-2">
      <div className="flex min-h-11 flex-wrap items-center gap-3">
        <AddButton
          onClick={onAddClick}
          ariaLabel={t("rooms.new_room")}
          testId="rooms-create-room"
        />
        {isSearching ? (
          <Input
            autoFocus
            type="search"
            value={searchQuery}
            data-testid="rooms-search-input"
            aria-label={t("rooms.search_areas", "Search areas")}
            placeholder={t("rooms.search_placeholder", "Search areas...")}
            onChange={(event) => onSearchChange(event.target.value)}
            // The button beside it clears the search too.
            className="min-w-0 flex-1 basis-40 sm:max-w-md [&::-webkit-search-cancel-button]:hidden"
          />
        ) : (
          <h1 className="text-title grow font-semibold">{t("rooms.title", "Áreas")}</h1>
        )}
        <Button
          variant="ghost"
          size="icon"
          title={searchLabel}
          aria-label={searchLabel}
          data-testid="rooms-search-btn"
          className={isSearching ? "mr-auto" : "ml-auto"}
          onClick={toggleSearch}
        >
          {isSearching ? <X aria-hidden /> : <Search aria-hidden />}
        </Button>
        <div className="ml-auto">
          <InfoSheet
            testId="rooms-info"
            title={t("rooms.title", "Áreas")}
            subtitle={t("rooms.info.subtitle", "Qué es y cómo se usa")}
            ariaLabel={t("rooms.info.aria", "Cómo funciona esta vista")}
            sections={ROOMS_INFO_SECTIONS.map((section) => ({
              label: i18n.t(`rooms.info.labels.${section}`),
              content: i18n.t(`rooms.info.${section}`),
            }))}
          />
        </div>
      </div>
      <p data-testid="rooms-count" className="min-h-5 text-right text-sm text-muted-foreground">
        {count === 0 && t("rooms.count_zero", "No hay áreas.")}
        {Boolean(count) && t("rooms.count", "{{count}} áreas", { count })}
      </p>
    </header>
  )
}
