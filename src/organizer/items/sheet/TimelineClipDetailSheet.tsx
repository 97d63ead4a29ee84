import { format } from "date-fns"
import { Check, Pencil, Trash2, Undo2 } from "lucide-react"
import { useEffect, useState } from "react"
import { useUnsaved } from "@/core/navigation"
import { Button, ConfirmDialog, cn, Dialog, DialogTitle, SheetContent } from "@/core/ui"
import { useTranslation, writtenDate } from "@/i18n"
import { LocalLabelBadge, useItemLabels } from "@/organizer/items/labels"
import { dismissSuccessNotice } from "@/organizer/items/queries"
import {
  type TimelineItem,
  type TimelineItemActions,
  timelineItemTarget,
  writtenDuration,
  writtenEnd,
} from "@/organizer/items/schedule"
import { ItemSharing } from "@/organizer/items/sharing"
import { TimelineClipEditForm } from "./TimelineClipEditForm"

interface TimelineClipDetailSheetProps {
  /** The sheet is open while there is one. */
  item: TimelineItem | null
  onClose: () => void
  actions: TimelineItemActions
  /** Saving ends the visit, where the caller wants that. */
  onSaved?: () => void
}

export function TimelineClipDetailSheet(props: TimelineClipDetailSheetProps) {
  const { item, ...rest } = props
  const [shown, setShown] = useState(item)
  const [editedId, setEditedId] = useState<string | null>(null)
  const [hasTyped, setTyped] = useState(false)
  // The last item stays to be seen while the sheet slides away.
  if (item && item !== shown) setShown(item)
  // An item that another window deletes or moves away doesn't take along what is being typed.
  const isOpen = item !== null || (shown !== null && editedId === shown.id)
  useEffect(() => {
    if (isOpen) dismissSuccessNotice()
  }, [isOpen])
  const askToClose = useUnsaved(editedId !== null && hasTyped)
  function close() {
    setEditedId(null)
    props.onClose()
  }
  return (
    <Dialog open={isOpen} onOpenChange={(open) => !open && askToClose(close)}>
      <SheetContent
        aria-describedby={undefined}
        data-testid="timeline-clip-detail-sheet"
        className="max-h-[88dvh]"
      >
        {shown && (
          <ItemDetail
            key={shown.id}
            item={shown}
            {...rest}
            isEditing={editedId === shown.id}
            onEditing={(isEditing) => {
              setEditedId(isEditing ? shown.id : null)
              setTyped(false)
            }}
            onTyped={() => setTyped(true)}
          />
        )}
      </SheetContent>
    </Dialog>
  )
}

const LOOKS = {
  task: { dot: "#f59e0b", text: "organizer.timeline_kind_task", color: "text-muted-foreground" },
  event: {
    dot: "#22d3ee",
    text: "organizer.timeline_kind_event",
    color: "text-cyan-800 dark:text-cyan-400",
  },
} as const

interface ItemDetailProps extends TimelineClipDetailSheetProps {
  item: TimelineItem
  isEditing: boolean
  onEditing: (isEditing: boolean) => void
  onTyped: () => void
}

function ItemDetail(props: ItemDetailProps) {
  const { item, onClose, actions, onSaved, isEditing, onEditing } = props
  return (
    <>
      <header className="flex items-center gap-3 pr-8">
        <span
          aria-hidden
          data-testid="detail-color-dot"
          className="size-3 shrink-0 rounded-full"
          style={{ background: LOOKS[item.kind].dot }}
        />
        <DialogTitle className="min-w-0 leading-snug wrap-anywhere">{item.title}</DialogTitle>
      </header>
      {isEditing ? (
        <TimelineClipEditForm
          item={item}
          onTyped={props.onTyped}
          onCancel={() => onEditing(false)}
          onSave={(result) => actions.saveEdit(item, result)}
          onSaved={() => {
            onEditing(false)
            onSaved?.()
          }}
        />
      ) : (
        <>
          <ItemFacts item={item} />
          <ItemButtons
            item={item}
            actions={actions}
            onEdit={() => onEditing(true)}
            onClose={onClose}
          />
        </>
      )}
    </>
  )
}

const DAY = { weekday: "long", day: "numeric", month: "long" } as const

function ItemFacts({ item }: { item: TimelineItem }) {
  const { t } = useTranslation()
  const { data: labels } = useItemLabels(timelineItemTarget(item))
  const look = LOOKS[item.kind]
  const start = format(item.start, "HH:mm")
  const span =
    item.durationMin > 0
      ? `${start} – ${writtenEnd(item, DAY)} (${writtenDuration(item.durationMin, t)})`
      : start
  return (
    <div className="grid gap-3">
      <div>
        <p data-testid="detail-kind" className={cn("text-label", look.color)}>
          {t(look.text)}
        </p>
        <p className="tabular mt-1 text-sm">{`${writtenDate(item.start, DAY)} · ${span}`}</p>
      </div>
      {item.description && (
        <p className="text-sm leading-relaxed whitespace-pre-line wrap-anywhere">
          {item.description}
        </p>
      )}
      {labels.length > 0 && (
        <div data-testid="detail-tags" className="flex flex-wrap gap-1.5">
          {labels.map((label) => (
            <LocalLabelBadge key={label.id} label={label} />
          ))}
        </div>
      )}
    </div>
  )
}

interface ItemButtonsProps {
  item: TimelineItem
  actions: TimelineItemActions
  onEdit: () => void
  onClose: () => void
}

function ItemButtons({ item, actions, onEdit, onClose }: ItemButtonsProps) {
  const { t } = useTranslation()
  const [isAsking, setAsking] = useState(false)
  const [isToggling, setToggling] = useState(false)
  const isDone = item.raw.completed

  async function toggle() {
    setToggling(true)
    // A failure is told by whoever writes; the button then still offers the same.
    await actions.toggleDone(item).catch(() => undefined)
    setToggling(false)
  }

  return (
    <div data-testid="detail-actions" className="flex flex-wrap items-center gap-2">
      {item.kind === "task" && (
        <Button
          variant={isDone ? "ghost" : "secondary"}
          data-testid="action-toggle-done"
          disabled={isToggling}
          onClick={() => void toggle()}
          className="basis-full"
        >
          {isDone ? <Undo2 aria-hidden className="text-leaf" /> : <Check aria-hidden />}
          {t(
            isDone
              ? "organizer.timeline_action_mark_pending"
              : "organizer.timeline_action_mark_done",
          )}
        </Button>
      )}
      <Button
        variant="outline"
        data-testid="action-edit"
        onClick={onEdit}
        className="min-w-fit flex-1"
      >
        <Pencil aria-hidden />
        {t("organizer.timeline_action_edit")}
      </Button>
      <Button
        variant="destructive"
        data-testid="action-delete"
        onClick={() => setAsking(true)}
        className="min-w-fit flex-1"
      >
        <Trash2 aria-hidden />
        {t("organizer.timeline_action_delete")}
      </Button>
      <ItemSharing target={timelineItemTarget(item)} onShared={onClose} />
      <ConfirmDialog
        destructive
        open={isAsking}
        onOpenChange={setAsking}
        title={t("organizer.timeline_delete_confirm")}
        confirmLabel={t("organizer.timeline_action_delete")}
        cancelLabel={t("organizer.timeline_action_cancel")}
        onConfirm={async () => {
          await actions.remove(item)
          onClose()
        }}
      />
    </div>
  )
}
