/*
 * Fills the message list before there is anything in it, with a greeting and some sample
 * questions. Clicking one hands its translated text to the caller and does nothing more;
 * ChatMessages passes the composer's write function, so the question lands in the field, unsent.
 */
import { Bell, ChartNoAxesColumn, Leaf, Thermometer } from "lucide-react"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"

/**
 * Keys instead of texts, so the questions follow the current language. "as const" keeps each key a
 * literal type, which lets t check it.
 */
const CHAT_SUGGESTIONS = [
  { key: "ai_chat.ask_rooms", icon: Leaf },
  { key: "ai_chat.ask_alerts", icon: Bell },
  { key: "ai_chat.ask_history", icon: Thermometer },
  { key: "ai_chat.ask_analytics", icon: ChartNoAxesColumn },
] as const

/**
 * The same t(key) makes the label and the reported text, so what the user reads is what gets
 * written.
 */
export function ChatEmptyState({ onSuggestionClick }: { onSuggestionClick(text: string): void }) {
  const { t } = useTranslation()
  return (
    <div
      data-testid="ai-empty-state"
      className="my-auto flex flex-col items-center gap-1.5 py-6 text-center"
    >
      <Leaf aria-hidden="true" className="mb-2 size-9 text-leaf" />
      <h3 className="text-title font-semibold">{t("ai_chat.title")}</h3>
      <p className="text-sm text-muted-foreground">{t("ai_chat.ask_about")}</p>
      <div className="mt-5 grid w-full max-w-md gap-2 @md:grid-cols-2">
        {CHAT_SUGGESTIONS.map(({ key, icon: Icon }) => (
          <Button
            key={key}
            variant="outline"
            className="h-auto justify-start bg-card text-left whitespace-normal"
            onClick={() => onSuggestionClick(t(key))}
          >
            <Icon aria-hidden="true" className="text-leaf" />
            {t(key)}
          </Button>
        ))}
      </div>
    </div>
  )
}
