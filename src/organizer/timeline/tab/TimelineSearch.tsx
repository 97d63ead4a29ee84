import { format } from "date-fns"
import { Search } from "lucide-react"
import { type KeyboardEvent, useId, useMemo, useState } from "react"
import { cn, Input, isEnter } from "@/core/ui"
import { useTranslation, writtenDate } from "@/i18n"
import type { TimelineItem, TimelineKind } from "@/organizer/items/schedule"
import { searchTimelineItems } from "./model/order"

interface TimelineSearchProps {
  items: readonly TimelineItem[]
  onSelect: (item: TimelineItem) => void
}

export function TimelineSearch({ items, onSelect }: TimelineSearchProps) {
  const { t } = useTranslation()
  const listId = useId()
  const [query, setQuery] = useState("")
  const [focused, setFocused] = useState(0)
  const found = useMemo(() => searchTimelineItems(items, query), [items, query])
  const label = t("organizer.timeline_search_placeholder")

  function search(text: string) {
    setQuery(text)
    setFocused(0)
  }
  function choose(item: TimelineItem | undefined) {
    if (!item) return
    search("")
    onSelect(item)
  }
  function onKeyDown(event: KeyboardEvent) {
    const steps = { ArrowDown: 1, ArrowUp: -1 } as Record<string, number>
    const step = steps[event.key]
    if (step && found.length > 0) setFocused((focused + step + found.length) % found.length)
    else if (isEnter(event)) choose(found[focused])
    else if (event.key === "Escape" && query) search("")
    else return
    event.preventDefault()
  }

  return (
    // Its neighbours' press areas end at its edges.
    <div className="relative -mx-2 w-[84px] shrink-0 sm:mx-0 sm:w-[104px]">
      {!query && (
        <Search
          aria-hidden
          className="pointer-events-none absolute top-1/2 left-2 size-3.5 -translate-y-1/2 text-muted-foreground"
        />
      )}
      <Input
        role="combobox"
        aria-expanded={query.trim() !== ""}
        aria-controls={listId}
        aria-autocomplete="list"
        aria-activedescendant={found.length > 0 ? `${listId}-${focused}` : undefined}
        aria-label={label}
        data-testid="timeline-search-input"
        autoComplete="off"
        value={query}
        onChange={(event) => search(event.target.value)}
        onKeyDown={onKeyDown}
        // So small a field has no room for the sign beside a text.
        className={cn("h-8 px-2", !query && "pl-7")}
      />
      {query.trim() !== "" && (
        <TimelineSearchDropdown
          id={listId}
          items={found}
          query={query}
          focusedIndex={focused}
          onSelect={choose}
        />
      )}
    </div>
  )
}

const KIND_DOTS: Record<TimelineKind, string> = { task: "#f59e0b", event: "#06b6d4" }

interface TimelineSearchDropdownProps {
  id: string
  items: readonly TimelineItem[]
  query: string
  focusedIndex: number
  onSelect: (item: TimelineItem) => void
}

function TimelineSearchDropdown(props: TimelineSearchDropdownProps) {
  const { id, items, query, focusedIndex, onSelect } = props
  const { t } = useTranslation()
  return (
    <div
      data-testid="timeline-search-dropdown"
      className="absolute top-full right-0 z-10 mt-1 max-h-[60dvh] w-[260px] overflow-y-auto rounded-lg border bg-popover p-1.5 text-popover-foreground shadow-md"
    >
      <p role="status" className="px-2.5 py-1.5 text-xs wrap-anywhere text-muted-foreground">
        {items.length > 0
          ? t("organizer.timeline_search_results_count", { count: items.length })
          : t("organizer.timeline_search_no_results", { query })}
      </p>
      <div role="listbox" id={id} aria-label={t("organizer.timeline_search_placeholder")}>
        {items.map((item, index) => {
          const isFocused = index === focusedIndex
          return (
            <button
              key={item.id}
              type="button"
              role="option"
              id={`${id}-${index}`}
              aria-selected={isFocused}
              tabIndex={-1}
              onClick={() => onSelect(item)}
              className={cn(
                "flex min-h-11 w-full items-center gap-2.5 rounded-md px-2.5 py-1.5 text-left hover:bg-muted",
                isFocused && "bg-muted",
              )}
            >
              <span
                aria-hidden
                className="size-1.5 shrink-0 rounded-full"
                style={{ background: KIND_DOTS[item.kind] }}
              />
              <span className="min-w-0 flex-1">
                <span className="block truncate text-sm font-medium">{item.title}</span>
                <span className="tabular block text-xs text-muted-foreground">
                  {`${writtenDate(item.start, { weekday: "short", day: "numeric", month: "short" })} · ${format(item.start, "HH:mm")}`}
                </span>
              </span>
              <span aria-hidden className="text-xs text-muted-foreground">
                {isFocused ? "↵" : "↓"}
              </span>
            </button>
          )
        })}
      </div>
    </div>
  )
}
