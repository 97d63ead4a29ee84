/*
 * Draws a column of icon buttons, one for each entry of CHAT_PANELS, and reports which panel
 * should be open. The owner keeps that choice and hands it back as activePanel.
 */
import { Button, cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { CHAT_PANELS, type ChatPanelId } from "./panels"

interface ChatSidebarProps {
  activePanel: ChatPanelId | null
  onPanelChange: (panel: ChatPanelId | null) => void
}

/**
 * Pressing the open panel's button reports null, which closes it: with "history" open, "history"
 * gives null and "settings" gives "settings".
 */
export function ChatSidebar({ activePanel, onPanelChange }: ChatSidebarProps) {
  const { t } = useTranslation()
  return (
    <div className="flex flex-col gap-1 p-1.5">
      {CHAT_PANELS.map(({ id, icon: Icon, labelKey }) => (
        <Button
          key={id}
          variant="ghost"
          size="icon"
          data-testid={`chat-sidebar-icon-${id}`}
          aria-pressed={activePanel === id}
          aria-label={t(labelKey)}
          title={t(labelKey)}
          className={cn(activePanel === id && "bg-accent text-accent-foreground")}
          onClick={() => onPanelChange(activePanel === id ? null : id)}
        >
          <Icon />
        </Button>
      ))}
    </div>
  )
}
