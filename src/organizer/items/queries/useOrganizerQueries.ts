import { useMemo } from "react"
import { type Read, readOf } from "@/core/reads"
import {
  bumpOrganizerVersion,
  type OrganizerRead,
  openRealOrganizer,
  useOrganizerQuery,
  useOrganizerStatusStore,
} from "@/organizer/data/runtime"
import { isRealInstant } from "@/organizer/data/scope"
import {
  eventToView,
  noteToView,
  type OrganizerEventView,
  type OrganizerListParams,
  type OrganizerNoteView,
  type OrganizerTaskView,
  taskToView,
  toEventListFilter,
  toTaskListFilter,
} from "./model/views"

const NO_TASKS: OrganizerTaskView[] = []
const NO_EVENTS: OrganizerEventView[] = []
const NO_NOTES: OrganizerNoteView[] = []

export interface OrganizerQueriesParams {
  tasksQueryParams: OrganizerListParams
  eventsQueryParams: OrganizerListParams
  /** The lists that the screen shows now; without it, all. */
  inSight?: readonly ("tasks" | "events" | "notes")[]
}

/** What is known of a list: an empty one alone doesn't tell. The same until that changes. */
function useRead<Item>({ data, known, error }: OrganizerRead<Item[]>): Read<Item[]> {
  const status = useOrganizerStatusStore((store) => store.status)
  return useMemo(() => {
    if (status.kind === "unavailable" || status.kind === "blocked") {
      return { kind: "failed", error: status, retry: () => void openRealOrganizer() }
    }
    return readOf({ data: known ? data : undefined, error, refetch: bumpOrganizerVersion })
  }, [status, data, known, error])
}

/**
 * A row with a time that can't be, as a damaged database may hold, is left out: every screen would fail
 * on it. The plain lists are empty also while nobody knows; the reads tell that apart. */
export function useOrganizerQueries({
  tasksQueryParams,
  eventsQueryParams,
  inSight = ["tasks", "events", "notes"],
}: OrganizerQueriesParams) {
  const tasks = useOrganizerQuery(
    `tasks:${JSON.stringify(tasksQueryParams)}`,
    async (store) =>
      (await store.tasks.list(toTaskListFilter(tasksQueryParams)))
        .filter(({ due_at }) => isRealInstant(due_at))
        .map((task) => taskToView(task, store.scope.principalId)),
    NO_TASKS,
    { inSight: inSight.includes("tasks") },
  )
  const events = useOrganizerQuery(
    `events:${JSON.stringify(eventsQueryParams)}`,
    async (store) =>
      (await store.events.list(toEventListFilter(eventsQueryParams)))
        .filter(({ starts_at }) => isRealInstant(starts_at))
        .map(eventToView),
    NO_EVENTS,
    { inSight: inSight.includes("events") },
  )
  const notes = useOrganizerQuery(
    "notes",
    async (store) =>
      (await store.notes.list())
        .filter(({ created_at }) => isRealInstant(created_at))
        .map((note) => noteToView(note, store.scope.principalId)),
    NO_NOTES,
    { inSight: inSight.includes("notes") },
  )
  return {
    tasks: tasks.data,
    events: events.data,
    tasksRead: useRead(tasks),
    eventsRead: useRead(events),
    notesRead: useRead(notes),
  }
}
