import { Pencil, Trash2 } from "lucide-react"
import { CHAT_MODE_LABELS } from "@/assistant/context/screen"
import { serviceNow } from "@/core/clock"
import { Button, cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { formatConversationTime } from "./model/conversationTime"
import type { AiConversation } from "./queries"

interface ConversationItemProps {
  item: AiConversation
  active: boolean
  onSelect: (conversationId: string) => void
  onRequestRename: () => void
  onDelete: () => void
}

export function ConversationItem(props: ConversationItemProps) {
  const { item, active, onSelect, onRequestRename, onDelete } = props
  const { t } = useTranslation()
  const { conversation_id: id, title, mode_last, updated_at } = item
  const actionLook = "size-8 min-w-8 [&_svg]:size-3.5"
  return (
    <li
      className={cn(
        "group relative rounded-md transition-colors hover:bg-muted",
        active && "bg-accent text-accent-foreground hover:bg-accent",
      )}
    >
      <button
        type="button"
        aria-current={active}
        onClick={() => onSelect(id)}
        className="w-full px-3 py-2.5 text-left text-sm"
      >
        <span className="block truncate pr-20 font-medium @3xl:pr-0 @3xl:group-focus-within:pr-20 @3xl:group-hover:pr-20 @3xl:any-pointer-coarse:pr-20">
          {title || t("ai_chat.untitled")}
        </span>
        <span className="mt-1 flex items-center gap-2 text-xs text-muted-foreground">
          <span
            className={cn(
              "rounded-full px-2 py-0.5 font-medium",
              mode_last === "agent" ? "bg-warn/10 text-warn" : "bg-accent text-accent-foreground",
            )}
          >
            {CHAT_MODE_LABELS[mode_last]}
          </span>
          {formatConversationTime(updated_at, serviceNow())}
        </span>
      </button>
      {/* Never unseen where a finger may tap: it would delete what it meant to open. */}
      <div className="absolute top-0.5 right-0.5 flex @3xl:opacity-0 @3xl:group-focus-within:opacity-100 @3xl:group-hover:opacity-100 @3xl:any-pointer-coarse:opacity-100">
        <Button
          variant="ghost"
          size="icon"
          className={actionLook}
          data-testid={`chat-rename-trigger-${id}`}
          aria-label={t("ai_chat.rename_conversation")}
          onClick={onRequestRename}
        >
          <Pencil />
        </Button>
        <Button
          variant="ghost"
          size="icon"
          className={actionLook}
          data-testid={`chat-delete-trigger-${id}`}
          aria-label={t("ai_chat.delete_conversation")}
          onClick={onDelete}
        >
          <Trash2 />
        </Button>
      </div>
    </li>
  )
}
