import { Activity, Smartphone } from "lucide-react"
import { useState } from "react"
import { isActivityKept } from "@/core/activity"
import { Badge, Button, Card, cn, EmptyState, ErrorState, Spinner } from "@/core/ui"
import { useTranslation, writtenDate } from "@/i18n"
import { ActivityEventRow } from "./ActivityEventRow"
import { ActivityFilterSheet } from "./ActivityFilterSheet"
import { groupByDay } from "./model/days"
import type { ActivityFilters } from "./model/filters"
import type { ActivityPlaces } from "./model/labels"
import { useActivityFeed } from "./useActivityFeed"
import { useFilterChoices } from "./useFilterChoices"

interface ActivityViewProps extends ActivityPlaces {
  identity: string
  filters: ActivityFilters
  setFilters: (filters: ActivityFilters) => void
  locale: string
}

const DAY = { weekday: "long", day: "numeric", month: "long", year: "numeric" } as const

export function ActivityView(props: ActivityViewProps) {
  const { identity, filters, setFilters, locale, ...places } = props
  const { t } = useTranslation()
  const feed = useActivityFeed({ identity, filters })
  const { events, options, loading, error } = feed
  const choices = useFilterChoices({ options, filters, places })
  const isFiltered = Object.values(filters).some(Boolean)
  const [isFiltering, setIsFiltering] = useState(false)

  return (
    <div className="mx-auto flex max-w-3xl flex-col gap-4">
      {!error && isActivityKept() && (
        <p className="flex items-center gap-2 rounded-lg bg-accent px-3 py-2 text-sm text-accent-foreground">
          <Smartphone aria-hidden="true" className="size-4 shrink-0" />
          {t("activity.local_saved", "Guardado en este dispositivo")}
        </p>
      )}
      <h2 className="flex items-center gap-2 font-semibold">
        {t("activity.tabs.activity", "Actividad")}
        <Badge className="tabular">{events.length}</Badge>
      </h2>
      <div className="flex gap-2 overflow-x-auto scrollbar-none">
        {choices.map(({ member, label, allShort, chosen }) => (
          <Button
            key={member}
            variant="outline"
            data-testid={`activity-filter-${member}`}
            aria-pressed={chosen !== null}
            onClick={() => setIsFiltering(true)}
            className={cn("rounded-full", chosen && "border-leaf bg-accent text-accent-foreground")}
          >
            {`${label} · ${chosen ?? allShort}`}
          </Button>
        ))}
      </div>
      {isFiltering && (
        <ActivityFilterSheet
          choices={choices}
          filters={filters}
          onChange={setFilters}
          onClose={() => setIsFiltering(false)}
        />
      )}
      {loading && !error ? (
        <p role="status" className="flex items-center justify-center gap-3 py-12 text-sm">
          <Spinner />
          {t("activity.loading", "Cargando actividad…")}
        </p>
      ) : (
        <>
          {error && (
            <ErrorState
              title={t("activity.load_error")}
              retryLabel={t("activity.retry", "Reintentar")}
              onRetry={feed.retry}
              className="py-6"
            />
          )}
          {!error && events.length === 0 && (
            <EmptyState
              icon={<Activity aria-hidden="true" />}
              title={t(isFiltered ? "inventory.no_results" : "activity.empty_title")}
              description={isFiltered ? undefined : t("activity.empty_description")}
            />
          )}
          {groupByDay(events).map(({ key, events: found }) => (
            <section key={key}>
              <h3 className="mb-2 text-label text-muted-foreground first-letter:uppercase">
                {writtenDate(found[0]!.occurred_at, DAY, locale)}
              </h3>
              <Card>
                <ul className="divide-y">
                  {found.map((event) => (
                    <ActivityEventRow
                      key={event.id}
                      event={event}
                      places={places}
                      locale={locale}
                      onFilter={setFilters}
                    />
                  ))}
                </ul>
              </Card>
            </section>
          ))}
          {feed.hasMore && !error && (
            <Button
              variant="outline"
              className="w-full"
              disabled={feed.loadingMore}
              onClick={feed.loadMore}
            >
              {feed.loadingMore
                ? t("activity.loading_more", "Cargando…")
                : t("activity.load_more", "Cargar más")}
            </Button>
          )}
        </>
      )}
    </div>
  )
}
