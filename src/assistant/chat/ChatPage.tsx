/*
 * Shows an unavailable notice in place of the chat, under the assistant's translated title.
 */
import { Bot } from "lucide-react"
import { UnavailablePage } from "@/core/ui"
import { useTranslation } from "@/i18n"

export function ChatPage() {
  const { t } = useTranslation()
  return <UnavailablePage title={t("nav.ai_assistant")} icon={Bot} />
}
