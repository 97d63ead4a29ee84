/*
 * Shows the groups that an entity can join and lets a tap connect or disconnect it.
 * useConnectableRows merges two reads, the connectable groups and the entity's own tags, into rows
 * with a connected mark. The sheet sorts these rows under their categories, and a tap goes back
 * through toggle to the attach or detach mutation. No row keeps a state of its own: the mark
 * follows the tags that were read.
 */
import { Check } from "lucide-react"
import { toast } from "sonner"
import { useFailureText } from "@/core/http"
import { type Read, ReadView, readOf } from "@/core/reads"
import {
  getTagCategory,
  isTagCategory,
  type TagEntityType,
  type TagRecord,
  useAttachTagMutation,
  useConnectableMasters,
  useDetachTagMutation,
  useEntityTags,
  visibleTagCategories,
} from "@/core/tags"
import { Button, Dialog, DialogTitle, SheetContent } from "@/core/ui"
import { useTranslation } from "@/i18n"

interface ConnectTagsSheetProps {
  entityType: TagEntityType
  entityId: string
  entityLabel: string
  open: boolean
  onClose: () => void
}

/**
 * connected is worked out at each render from the entity's tags and is not part of the tag itself.
 */
interface ConnectableRow {
  tag: TagRecord
  connected: boolean
}

/**
 * Puts both reads and both mutations behind one result, so the sheet deals with one read, one busy
 * flag and one action.
 */
function useConnectableRows(entityType: TagEntityType, entityId: string) {
  const { t } = useTranslation()
  const failureText = useFailureText()
  const masters = useConnectableMasters(entityType, entityId)
  const own = useEntityTags(entityType, entityId)
  const tags = own.data?.tags
  const attach = useAttachTagMutation(entityType, entityId)
  const detach = useDetachTagMutation(entityType, entityId)
  // Holds the ids for a quick lookup, leaving out tags whose category isTagCategory doesn't
  // accept. It is empty while the tags are unknown, which does no harm as rows have no data then.
  const joined = new Set(
    tags?.filter((tag) => isTagCategory(tag.category)).map((tag) => tag.tag_id),
  )
  // Has data only once both reads have answered. A final error of either read comes before the
  // reason of a try that failed, and within each pair the groups come before the entity's tags.
  const rows: Read<ConnectableRow[]> = readOf({
    // Without the entity's own tags every group would look as if it weren't joined.
    data: tags && masters.data?.map((tag) => ({ tag, connected: joined.has(tag.tag_id) })),
    error: masters.error ?? own.error ?? masters.failureReason ?? own.failureReason,
    // Reads both again, because the merged result doesn't tell which of the two is missing.
    refetch: () => Promise.all([masters.refetch(), own.refetch()]),
  })
  // Without an entity id the reads are set aside and the sheet gets "none", the state for nothing
  // to show.
  return {
    rows: entityId ? rows : ({ kind: "none" } as const),
    isBusy: attach.isPending || detach.isPending,
    // connected is the state before the tap, so true detaches and false attaches. Both mutations
    // take the same three fields.
    toggle: (tag: TagRecord, connected: boolean) =>
      (connected ? detach : attach).mutate(
        { tag_id: tag.tag_id, entity_type: entityType, entity_id: entityId },
        {
          // A failed change is told in a toast, and the row keeps showing the tags last read.
          onError: (error) => toast.error(failureText(error, t("common.something_went_wrong"))),
        },
      ),
  }
}

export function ConnectTagsSheet(props: ConnectTagsSheetProps) {
  const { entityType, entityId, entityLabel, open, onClose } = props
  const { t } = useTranslation()
  const { rows, isBusy, toggle } = useConnectableRows(entityType, entityId)

  // The parent owns open: the dialog's wish to close is passed to onClose, and a wish to open is
  // ignored.
  return (
    <Dialog open={open} onOpenChange={(next) => !next && onClose()}>
      <SheetContent aria-describedby={undefined} className="max-h-[80dvh]">
        <DialogTitle className="pr-8 leading-snug">
          {t("tags.connect.title", { entity: entityLabel })}
        </DialogTitle>
        <ReadView
          inline
          read={rows}
          empty={
            <p data-testid="connect-none" className="text-sm text-muted-foreground">
              {t("tags.connect.none")}
            </p>
          }
        >
          {(list) =>
            visibleTagCategories().map((id) => {
              // Sections follow the order of visibleTagCategories, not that of the groups, so a
              // group of a category outside that list isn't drawn.
              const category = getTagCategory(id)
              const members = list.filter(({ tag }) => tag.category === id)
              // Leaves out the heading of a category that is unknown or has no groups here.
              if (!category || members.length === 0) return null
              return (
                <section key={id} data-testid={`connect-section-${id}`} className="space-y-2">
                  <h3 className="flex items-center gap-2 text-sm font-semibold">
                    <span
                      aria-hidden="true"
                      className="size-2.5 rounded-full"
                      style={{ backgroundColor: category.color }}
                    />
                    {t(category.nameKey)}
                  </h3>
                  {members.map(({ tag, connected }) => (
                    <ConnectableTagRow
                      key={tag.tag_id}
                      tag={tag}
                      connected={connected}
                      busy={isBusy}
                      onToggle={() => toggle(tag, connected)}
                    />
                  ))}
                </section>
              )
            })
          }
        </ReadView>
        <Button className="w-full" onClick={onClose}>
          {t("tags.connect.done")}
        </Button>
      </SheetContent>
    </Dialog>
  )
}

interface ConnectableTagRowProps {
  tag: TagRecord
  connected: boolean
  busy: boolean
  onToggle: () => void
}

/**
 * busy is shared by all rows, so while one change is under way no second one can be started from
 * another row.
 */
function ConnectableTagRow({ tag, connected, busy, onToggle }: ConnectableTagRowProps) {
  const { t } = useTranslation()
  return (
    // biome-ignore lint/a11y/useSemanticElements: the whole row is the target, with its state in words
    <button
      type="button"
      role="checkbox"
      aria-checked={connected}
      disabled={busy}
      onClick={onToggle}
      data-testid={`connectable-row-${tag.tag_id}`}
      className="flex min-h-11 w-full items-center justify-between gap-3 rounded-lg border bg-card px-4 text-sm hover:bg-muted disabled:opacity-60"
    >
      <span className="truncate font-medium">{tag.display_name}</span>
      {connected ? (
        <span className="flex shrink-0 items-center gap-1.5 font-medium text-leaf">
          <Check aria-hidden="true" className="size-4" />
          {t("tags.connect.connected")}
        </span>
      ) : (
        <span className="shrink-0 text-muted-foreground">{t("tags.connect.tapToConnect")}</span>
      )}
    </button>
  )
}
