import { memo } from "react"
import type { Read } from "@/core/reads"
import { useTranslation } from "@/i18n"
import type { OrganizerEventView } from "@/organizer/items/queries"
import { useDayFixedNow } from "@/organizer/items/schedule"
import { ItemCard } from "./ItemCard"
import { ItemList } from "./ItemList"
import { shortDay, shortTime } from "./model/dates"
import { eventDayOf } from "./model/eventDay"

interface EventListProps {
  events: Read<OrganizerEventView[]>
  onDelete: (eventId: string) => Promise<unknown>
  onToggle: (eventId: string, completed: boolean) => void
}

export const EventList = memo(({ events, onDelete, onToggle }: EventListProps) => {
  const { t, i18n } = useTranslation()
  // "Today" is another day after midnight.
  const now = useDayFixedNow()
  function dayOf(date: Date): string {
    const day = eventDayOf(date, now)
    if (day.kind === "date") return shortDay(date, i18n.language)
    if (day.kind === "in-days") return t("organizer.event_in_days", { count: day.count })
    return t(`organizer.event_${day.kind}`)
  }
  return (
    <ItemList
      read={events}
      idOf={({ event_id }) => event_id}
      label={t("organizer.events_list_label")}
      none={t("organizer.no_events")}
    >
      {({ event_id, description, date, completed }) => (
        <ItemCard
          key={event_id}
          kind="event"
          name={description}
          when={
            <>
              <span className="font-medium text-foreground">{dayOf(new Date(date))}</span>
              {` · ${shortTime(new Date(date))}`}
            </>
          }
          completed={completed}
          deleteLabel={t("organizer.delete_event")}
          onToggle={(next) => onToggle(event_id, next)}
          onDelete={() => onDelete(event_id)}
        />
      )}
    </ItemList>
  )
})
