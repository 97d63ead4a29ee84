import type { OrganizerStore } from "@/organizer/data/store"
import type { NotePayload } from "./model/payloads"
import type { OrganizerNoteView } from "./model/views"

export interface NoteUpdate {
  opened: OrganizerNoteView
  written: NotePayload
}

/** False, with nothing written, when the note is gone or another window has written the same text anew. */
export function updateNote(
  store: OrganizerStore,
  { opened, written }: NoteUpdate,
): Promise<boolean> {
  return store.transaction(async (tx) => {
    const stored = await store.notes.get(opened.note_id, tx)
    if (!stored) return false
    // Writing back what nobody changed here would undo another window's change.
    const changed = (["title", "content"] as const).filter(
      (field) => written[field] !== opened[field],
    )
    if (changed.some((field) => ![opened[field], written[field]].includes(stored[field]))) {
      return false
    }
    const patch = Object.fromEntries(changed.map((field) => [field, written[field]]))
    await store.notes.update(opened.note_id, patch, tx)
    return true
  })
}
