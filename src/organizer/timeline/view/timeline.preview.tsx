import { addHours, startOfDay } from "date-fns"
import {
  assignTimelineLanes,
  eventToTimelineItem,
  type TimelineItem,
  taskToTimelineItem,
} from "@/organizer/items/schedule"
import { type PX_PER_MIN_BY_ZOOM, visibleRangeForZoom } from "@/organizer/timeline/scale"
import { TimelineView } from "./TimelineView"

const now = new Date()
const todayStart = startOfDay(now)

const placed = (column_index: number, duration_min: number, completed: boolean) => ({
  room_id: null,
  source_type: "manual" as const,
  column_index,
  duration_min,
  completed,
})

function task(name: string, inHours: number, column: number, minutes = 45, done = false) {
  const view = {
    ...placed(column, minutes, done),
    task_id: name,
    user_id: "preview",
    name,
    description: "Two litres each",
    created_at: now.toISOString(),
    due_date: addHours(now, inHours).toISOString(),
    notified_at: null,
  }
  return taskToTimelineItem(view, now)
}

const event = (description: string, inHours: number, column: number, minutes = 90) =>
  eventToTimelineItem(
    {
      ...placed(column, minutes, false),
      event_id: description,
      task_id: null,
      description,
      date: addHours(now, inHours).toISOString(),
    },
    now,
  )

const DAY = [
  task("Clean the filters", -3, 0, 30, true),
  task("Water the veg tent", -1, 0),
  task("Feed, EC 1.6, and write down how much of it comes out again", 1, 1, 120),
  event("Switch to 12/12", 0.5, 2),
  event("Seeds arrive", 2, 3, 0),
]

const timeline = (zoom: keyof typeof PX_PER_MIN_BY_ZOOM, items: TimelineItem[]) => (
  <div className="h-[32rem]">
    <TimelineView
      className="rounded-2xl"
      zoom={zoom}
      range={visibleRangeForZoom(todayStart, zoom, 90)}
      todayStart={todayStart}
      items={items}
      lanes={assignTimelineLanes(items)}
      columnCount={4}
      selectedItemId={null}
      onItemClick={() => undefined}
      reelStates={null}
      nowMarker={now}
    />
  </div>
)

export const previews = {
  "A day": timeline("day", DAY),
  "A week": timeline("week", DAY),
  "Nothing planned": timeline("day", []),
}
