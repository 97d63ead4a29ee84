import { Pencil } from "lucide-react"
import { memo } from "react"
import type { Read } from "@/core/reads"
import { useTranslation } from "@/i18n"
import type { OrganizerLabel } from "@/organizer/data/records"
import { LocalLabelBadge } from "@/organizer/items/labels"
import type { OrganizerNoteView } from "@/organizer/items/queries"
import { ItemSharing } from "@/organizer/items/sharing"
import { DeleteButton, IconButton } from "./cardButtons"
import { ItemList } from "./ItemList"
import { isSameCard } from "./isSameCard"
import { shortDay, shortTime } from "./model/dates"

interface NoteListProps {
  notes: Read<OrganizerNoteView[]>
  labelsOf: ReadonlyMap<string, readonly OrganizerLabel[]>
  onEdit: (note: OrganizerNoteView) => void
  onDelete: (noteId: string) => Promise<unknown>
}

export const NoteList = memo(({ notes, labelsOf, onEdit, onDelete }: NoteListProps) => {
  const { t } = useTranslation()
  return (
    <ItemList
      read={notes}
      idOf={({ note_id }) => note_id}
      label={t("organizer.notes_list_label")}
      none={t("organizer.no_notes")}
      noneTestId="notes-empty"
    >
      {(note) => (
        <NoteCard
          key={note.note_id}
          note={note}
          labels={labelsOf.get(note.note_id)}
          onEdit={onEdit}
          onDelete={onDelete}
        />
      )}
    </ItemList>
  )
})

interface NoteCardProps extends Pick<NoteListProps, "onEdit" | "onDelete"> {
  note: OrganizerNoteView
  labels?: readonly OrganizerLabel[]
}

const NoteCard = memo(({ note, labels = [], onEdit, onDelete }: NoteCardProps) => {
  const { t, i18n } = useTranslation()
  const target = { kind: "note", id: note.note_id } as const
  const name = note.title || note.content
  const created = new Date(note.created_at)
  return (
    <li
      aria-label={name}
      data-testid="note-card"
      data-note-id={note.note_id}
      className="grid gap-2 rounded-2xl border bg-card pt-4 pr-1.5 pb-1 pl-4"
    >
      {note.title && (
        <p data-testid="note-title" className="truncate pr-2.5 font-semibold">
          {note.title}
        </p>
      )}
      <p
        data-testid="note-content"
        className="pr-2.5 text-sm leading-relaxed whitespace-pre-line wrap-anywhere"
      >
        {note.content}
      </p>
      {labels.length > 0 && (
        <div data-testid="note-tags" className="flex flex-wrap gap-1.5 pr-2.5">
          {labels.map((label) => (
            <LocalLabelBadge key={label.id} label={label} />
          ))}
        </div>
      )}
      <div className="flex flex-wrap items-center justify-between">
        <p className="tabular text-xs whitespace-nowrap text-muted-foreground">
          {`${shortDay(created, i18n.language)} ${shortTime(created)}`}
        </p>
        <div className="ml-auto flex items-center">
          <ItemSharing target={target} />
          <IconButton
            data-testid="note-edit-btn"
            label={t("organizer.edit_note")}
            onClick={() => onEdit(note)}
          >
            <Pencil aria-hidden />
          </IconButton>
          <DeleteButton
            testId="note-delete-btn"
            label={t("organizer.delete_note")}
            name={name}
            onDelete={() => onDelete(note.note_id)}
          />
        </div>
      </div>
    </li>
  )
}, isSameCard)
