import { ChevronRight, Users } from "lucide-react"
import { useState } from "react"
import { TagMasterMembersList, type TagRecord, useTagMembers } from "@/core/tags"
import { Badge, Button, Panel } from "@/core/ui"
import { useTranslation } from "@/i18n"

interface TagMasterRowProps {
  master: TagRecord
  onOpen: () => void
}

export function TagMasterRow({ master, onOpen }: TagMasterRowProps) {
  const { t } = useTranslation()
  const { tag_id: id, display_name: name } = master
  const [showsMembers, setShowsMembers] = useState(false)
  const count = useTagMembers(id).data?.length ?? 0

  return (
    <li className="flex items-center">
      <button
        type="button"
        data-testid={`master-row-${id}`}
        onClick={onOpen}
        className="flex min-h-11 min-w-0 flex-1 items-center gap-2 rounded-md px-2 text-left text-sm hover:bg-accent"
      >
        <span className="min-w-0 flex-1 break-words">{name}</span>
        {count > 0 && (
          <Badge variant="secondary" data-testid={`master-row-count-${id}`}>
            {count}
          </Badge>
        )}
        <ChevronRight aria-hidden="true" className="size-4 shrink-0 text-muted-foreground" />
      </button>
      <Button
        variant="ghost"
        size="icon"
        data-testid={`master-row-members-${id}`}
        aria-label={`${t("tags.members.iconLabel", "Ver miembros")}: ${name}`}
        onClick={() => setShowsMembers(true)}
      >
        <Users />
      </Button>
      <TagMasterMembersSheet
        tagId={id}
        label={name}
        open={showsMembers}
        onClose={() => setShowsMembers(false)}
      />
    </li>
  )
}

interface TagMasterMembersSheetProps {
  tagId: string
  label: string
  open: boolean
  onClose: () => void
}

function TagMasterMembersSheet({ tagId, label, open, onClose }: TagMasterMembersSheetProps) {
  const { t } = useTranslation()
  return (
    <Panel
      open={open}
      onOpenChange={(next) => !next && onClose()}
      data-testid="master-members-sheet"
      title={t("tags.members.title", "Miembros de {{entity}}", { entity: label })}
    >
      <TagMasterMembersList tagId={tagId} />
    </Panel>
  )
}
