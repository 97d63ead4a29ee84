import { useQuery } from "@tanstack/react-query"
import { useState } from "react"
import { ReadView, readOf } from "@/core/reads"
import { ListEnd } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { ConversationItem } from "./ConversationItem"
import {
  type AiConversation,
  conversationQueries,
  useArchiveConversation,
  useRenameConversation,
} from "./queries"
import { RenameConversationDialog } from "./RenameConversationDialog"

interface ConversationsPanelProps {
  activeConversationId: string | null
  onSelect: (conversationId: string) => void
}

const MADE_AT_ONCE = 50

export function ConversationsPanel({ activeConversationId, onSelect }: ConversationsPanelProps) {
  const { t } = useTranslation()
  const conversations = readOf(useQuery(conversationQueries.list()))
  const rename = useRenameConversation()
  const archive = useArchiveConversation()
  const [renaming, setRenaming] = useState<AiConversation | null>(null)
  const [made, setMade] = useState(MADE_AT_ONCE)

  return (
    <section className="space-y-3">
      <h3 className="font-semibold">{t("ai_chat.conversations_title")}</h3>
      <ReadView
        read={conversations}
        empty={<p className="text-sm text-muted-foreground">{t("ai_chat.conversations_empty")}</p>}
      >
        {(items) => (
          <ul className="-mx-2 space-y-1">
            {items.slice(0, made).map((item) => (
              <ConversationItem
                key={item.conversation_id}
                item={item}
                active={item.conversation_id === activeConversationId}
                onSelect={onSelect}
                onRequestRename={() => setRenaming(item)}
                onDelete={() => archive.mutate(item.conversation_id)}
              />
            ))}
            {made < items.length && (
              <ListEnd key={made} onNear={() => setMade((count) => count + MADE_AT_ONCE)} />
            )}
          </ul>
        )}
      </ReadView>
      <RenameConversationDialog
        isOpen={renaming !== null}
        currentTitle={renaming?.title ?? ""}
        onCancel={() => setRenaming(null)}
        onSave={(title) => {
          if (renaming) rename.mutate({ conversationId: renaming.conversation_id, title })
          setRenaming(null)
        }}
      />
    </section>
  )
}
