import type { SqlTransaction } from "@/core/sqlite"
import {
  encodeFields,
  oneOf,
  optionalText,
  type RecordsContext,
  text,
  withinTransaction,
} from "@/organizer/data/database"
import {
  type CanonicalInstant,
  type InstantInput,
  toCanonicalInstant,
} from "@/organizer/data/scope"
import { itemTable } from "./itemTable"

const NOTE_SOURCES = ["manual", "ai"] as const

export interface OrganizerNote {
  id: string
  title: string | null
  content: string
  source_type: (typeof NOTE_SOURCES)[number]
  created_at: CanonicalInstant
  updated_at: CanonicalInstant
}

export interface NotePatch {
  title?: string | null
  content?: string
}

export interface NoteInput extends NotePatch {
  content: string
  source_type?: OrganizerNote["source_type"]
  created_at?: InstantInput
  updated_at?: InstantInput
}

const CODECS = { title: optionalText, content: text }

export type NotesRepository = ReturnType<typeof createNotesRepository>

export function createNotesRepository(context: RecordsContext) {
  const { db, uuid, now } = context
  const notes = itemTable<OrganizerNote>(context, {
    table: "notes",
    entity: "nota",
    columns: "id, title, content, source_type, created_at, updated_at",
    orderBy: "updated_at DESC, id",
  })

  return {
    get: notes.get,

    list: (tx?: SqlTransaction): Promise<OrganizerNote[]> => notes.select([], tx),

    create: (input: NoteInput, tx?: SqlTransaction): Promise<OrganizerNote> =>
      withinTransaction(db, tx, async (tx) => {
        const id = uuid()
        const created_at =
          input.created_at === undefined ? now() : toCanonicalInstant(input.created_at)
        const updated_at =
          input.updated_at === undefined ? created_at : toCanonicalInstant(input.updated_at)
        const fields = encodeFields(CODECS, input, { title: null })
        const source_type = oneOf(NOTE_SOURCES, input.source_type ?? "manual")
        return notes.insert(id, { ...fields, source_type, created_at, updated_at }, tx)
      }),

    update: (id: string, patch: NotePatch, tx?: SqlTransaction): Promise<OrganizerNote> =>
      notes.update(id, { codecs: CODECS, patch, now }, tx),

    delete: (id: string, tx?: SqlTransaction): Promise<void> =>
      withinTransaction(db, tx, (tx) => notes.remove(id, tx)),
  }
}
