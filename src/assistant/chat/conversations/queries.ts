import { queryOptions } from "@tanstack/react-query"
import { toast } from "sonner"
import { z } from "zod"
import { askAi } from "@/assistant/service/requests"
import { readableRecords } from "@/core/answers"
import { isEndToEndMode } from "@/core/config"
import { pathSegment, useFailureText } from "@/core/http"
import { useSendOnce } from "@/core/reads"
import { useTranslation } from "@/i18n"

const text = z.string().catch("")

const conversation = z.object({
  conversation_id: z.string(),
  title: text,
  mode_last: z.enum(["ask", "agent"]).catch("ask"),
  updated_at: text,
})

export type AiConversation = z.infer<typeof conversation>

const demo = () => import("./demoConversations")

export const conversationQueries = {
  all: ["ai-conversations"] as const,
  list: () =>
    queryOptions({
      queryKey: conversationQueries.all,
      staleTime: 30_000,
      queryFn: async () => {
        if (isEndToEndMode()) return (await demo()).listDemoConversations()
        const { items } = await askAi<{ items?: unknown }>("GET", "/conversations")
        return readableRecords(conversation, items)
      },
    }),
}

const patch = (id: string, data: { title: string } | { status: "archived" }) =>
  askAi("PATCH", `/conversations/${pathSegment(id)}`, { data })

export function useRenameConversation() {
  const { t } = useTranslation()
  const failureText = useFailureText()
  return useSendOnce({
    mutationFn: ({ conversationId, title }: { conversationId: string; title: string }) =>
      patch(conversationId, { title }),
    touches: [conversationQueries.all],
    onError: (error) => toast.error(failureText(error, t("common.something_went_wrong"))),
  })
}

export function useArchiveConversation() {
  const { t } = useTranslation()
  return useSendOnce({
    mutationFn: async (id: string) => {
      if (isEndToEndMode()) return (await demo()).removeDemoConversation(id)
      await patch(id, { status: "archived" })
    },
    touches: [conversationQueries.all],
    onError: () => toast.error(t("ai_chat.conversation_delete_error")),
  })
}
