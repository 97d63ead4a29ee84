import type { EventInput, EventPatch, TaskInput, TaskPatch } from "@/organizer/data/records"

export interface TimedPayload {
  room_id?: string | null
  duration_min?: number | null
  column_index?: number
  completed?: boolean
}

/** What the screens hand over, in the names of the views. */
export interface TaskPayload extends TimedPayload {
  name: string
  description: string
  due_date: string
}

export interface EventPayload extends TimedPayload {
  description: string
  date: string
}

export interface NotePayload {
  title: string | null
  content: string
}

export const toTaskInput = ({ due_date, ...same }: TaskPayload): TaskInput => ({
  ...same,
  due_at: due_date,
})

export const toTaskPatch = ({ due_date, ...same }: Partial<TaskPayload>): TaskPatch => ({
  ...same,
  due_at: due_date,
})

export const toEventInput = ({ date, ...same }: EventPayload): EventInput => ({
  ...same,
  starts_at: date,
})

export const toEventPatch = ({ date, ...same }: Partial<EventPayload>): EventPatch => ({
  ...same,
  starts_at: date,
})
