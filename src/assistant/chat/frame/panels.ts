/*
 * Lists the side panels once, in display order, for both the sidebar and the header's menu.
 */
import { History, type LucideIcon, NotebookText, Repeat, Settings } from "lucide-react"
import type { TextKey } from "@/i18n"

/**
 * AiChatPanel maps each id to its content in a Record, so a new id won't compile there until it
 * has some.
 */
export type ChatPanelId = "history" | "autotasks" | "templates" | "settings"

interface ChatPanel {
  id: ChatPanelId
  icon: LucideIcon
  labelKey: TextKey
}

export const CHAT_PANELS: ChatPanel[] = [
  { id: "history", icon: History, labelKey: "ai_chat.panel_history" },
  { id: "autotasks", icon: Repeat, labelKey: "ai_chat.panel_autotasks" },
  { id: "templates", icon: NotebookText, labelKey: "ai_chat.panel_templates" },
  { id: "settings", icon: Settings, labelKey: "ai_chat.panel_settings" },
]
