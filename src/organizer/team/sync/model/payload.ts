import { z } from "zod"
import type {
  OrganizerEvent,
  OrganizerItemKind,
  OrganizerNote,
  OrganizerTask,
} from "@/organizer/data/records"

// What isn't named here never leaves the device: its area and its place on the timeline, say.
const SHAPES = {
  task: z.object({
    name: z.string(),
    description: z.string(),
    due_at: z.string(),
    completed: z.boolean(),
    duration_min: z.int().nullable(),
  }),
  event: z.object({
    description: z.string(),
    starts_at: z.string(),
    completed: z.boolean(),
    duration_min: z.int().nullable(),
    /** The copy of the task that it belongs to, if that is shared too. */
    task_item_id: z
      .string()
      .nullish()
      .transform((id) => id ?? null),
  }),
  note: z.object({ title: z.string().nullable(), content: z.string() }),
}

export type TaskPayload = z.infer<typeof SHAPES.task>
export type EventPayload = z.infer<typeof SHAPES.event>
export type NotePayload = z.infer<typeof SHAPES.note>
/** The shared content of an item. */
export type TeamPayload = TaskPayload | EventPayload | NotePayload

/** Null for what isn't the content of such an item. */
export function parseTeamPayload(kind: OrganizerItemKind, json: string | null): TeamPayload | null {
  if (json === null) return null
  try {
    return SHAPES[kind].safeParse(JSON.parse(json)).data ?? null
  } catch {
    return null
  }
}

export const taskPayload = (task: OrganizerTask): TaskPayload => ({
  name: task.name,
  description: task.description,
  due_at: task.due_at,
  completed: task.completed,
  duration_min: task.duration_min,
})

export const eventPayload = (event: OrganizerEvent, taskItemId: string | null): EventPayload => ({
  description: event.description,
  starts_at: event.starts_at,
  completed: event.completed,
  duration_min: event.duration_min,
  task_item_id: taskItemId,
})

export const notePayload = ({ title, content }: OrganizerNote): NotePayload => ({ title, content })
