import type {
  OrganizerEvent,
  OrganizerNote,
  OrganizerTask,
  TimedFilter,
} from "@/organizer/data/records"

/** A task as the screens know it. */
export interface OrganizerTaskView {
  task_id: string
  user_id: string
  room_id: string | null
  name: string
  description: string
  created_at: string
  due_date: string
  completed: boolean
  source_type: OrganizerTask["source_type"]
  notified_at: null
  duration_min: number | null
  column_index: number
}

export interface OrganizerEventView {
  event_id: string
  task_id: string | null
  date: string
  description: string
  source_type: OrganizerEvent["source_type"]
  room_id: string | null
  duration_min: number | null
  column_index: number
  completed: boolean
}

export interface OrganizerNoteView {
  note_id: string
  user_id: string
  title: string | null
  content: string
  source_type: OrganizerNote["source_type"]
  created_at: string
  updated_at: string
}

export function taskToView(task: OrganizerTask, userId: string): OrganizerTaskView {
  const { id, due_at, updated_at: _, ...same } = task
  return { ...same, task_id: id, user_id: userId, due_date: due_at, notified_at: null }
}

export function eventToView(event: OrganizerEvent): OrganizerEventView {
  const { id, starts_at, created_at: _, updated_at: __, ...same } = event
  return { ...same, event_id: id, date: starts_at }
}

export function noteToView({ id, ...same }: OrganizerNote, userId: string): OrganizerNoteView {
  return { ...same, note_id: id, user_id: userId }
}

export interface OrganizerListParams {
  /** Both ends are included. */
  start_date?: string
  end_date?: string
  /** Lists what isn't done outside of that time too. */
  all_pending?: boolean
  /** Of tasks only. */
  completed?: boolean
  room_id?: string
}

export function toEventListFilter(params: OrganizerListParams): TimedFilter {
  const { start_date, end_date, all_pending, room_id } = params
  return {
    from: start_date,
    // The store leaves the end itself out.
    to: end_date === undefined ? undefined : new Date(Date.parse(end_date) + 1),
    allPending: all_pending,
    room_id,
  }
}

export function toTaskListFilter(params: OrganizerListParams): TimedFilter {
  return { ...toEventListFilter(params), completed: params.completed }
}
