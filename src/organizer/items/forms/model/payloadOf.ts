import type { EventPayload, NotePayload, TaskPayload } from "@/organizer/items/queries"
import { localDateTimeToIso } from "@/organizer/items/schedule"

/** What is to be saved, or null where something is missing. */
export function taskPayloadOf(form: {
  taskName: string
  taskDescription: string
  taskDueDate: string
}): TaskPayload | null {
  const name = form.taskName.trim()
  const description = form.taskDescription.trim()
  const due_date = localDateTimeToIso(form.taskDueDate)
  return name && description && due_date ? { name, description, due_date } : null
}

export function eventPayloadOf(form: {
  eventDescription: string
  eventDate: string
}): EventPayload | null {
  const description = form.eventDescription.trim()
  const date = localDateTimeToIso(form.eventDate)
  return description && date ? { description, date } : null
}

export function notePayloadOf(form: {
  noteTitle: string
  noteContent: string
}): NotePayload | null {
  const content = form.noteContent.trim()
  return content ? { title: form.noteTitle.trim() || null, content } : null
}
