/*
 * Draws the bar above the conversation, with the switch between asking and acting, and the menu
 * that opens the side panels. Nothing is stored here: the current mode and panel come in as props,
 * and each press goes back out through a callback. The narrow layouts follow the nearest
 * container's width, so the bar needs an ancestor marked as a container, as ChatLayout's root is.
 */
import { Bot, Menu as MenuIcon, Plus, X } from "lucide-react"
import type { ReactNode } from "react"
import { CHAT_MODE_LABELS, type ChatMode } from "@/assistant/context/screen"
import { Button, cn, Menu, MenuContent, MenuItem, MenuTrigger } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { CHAT_PANELS, type ChatPanelId } from "./panels"

interface ChatHeaderProps {
  /**
   * Without a title the heading falls back to the chat's general name; either shows only in a wide
   * container.
   */
  title?: string
  mode: ChatMode
  onModeChange: (mode: ChatMode) => void
  onNewConversation: () => void
  /**
   * The close button is drawn only when this is given.
   */
  onClose?: () => void
  /**
   * Hidden from the same container width at which ChatLayout brings in its sidebar, so one way to
   * the panels is in view at a time. Change both breakpoints together.
   */
  menu: ReactNode
}

export function ChatHeader(props: ChatHeaderProps) {
  const { t } = useTranslation()
  return (
    <header className="flex min-h-14 shrink-0 flex-wrap items-center gap-1 border-b bg-card px-2">
      {props.onClose && (
        <Button
          variant="ghost"
          size="icon"
          data-testid="chat-header-close"
          aria-label={t("ai_chat.close")}
          title={t("ai_chat.close")}
          onClick={props.onClose}
        >
          <X />
        </Button>
      )}
      <div className="@3xl:hidden">{props.menu}</div>
      <h2 className="hidden truncate px-2 font-semibold @3xl:block">
        {props.title ?? t("ai_chat.title")}
      </h2>
      {/* With large text the mode gets a row of its own, below all buttons. */}
      <div className="ml-auto flex items-center gap-1 @max-[18rem]:contents">
        <ChatModeToggle mode={props.mode} onChange={props.onModeChange} />
        <Button
          variant="ghost"
          className="px-2 @max-[18rem]:ml-auto"
          title={t("ai_chat.new_conversation")}
          onClick={props.onNewConversation}
        >
          <Plus aria-hidden="true" />
          <span className="@max-[21.5rem]:sr-only">{t("ai_chat.new_btn")}</span>
        </Button>
      </div>
    </header>
  )
}

/**
 * Looks of the pressed button, looked up by the mode's own id, so a mode added to the switch needs
 * an entry here too.
 */
const CHAT_MODE_LOOK = {
  ask: "bg-accent text-accent-foreground",
  agent: "bg-warn text-background",
} as const

/**
 * In a container under 18rem the wrapper around this switch becomes "contents", which makes the
 * switch a direct flex item of the header. Only then can order-last move it behind the header's
 * other buttons and onto its own row.
 */
function ChatModeToggle({
  mode,
  onChange,
}: {
  mode: ChatMode
  onChange: (mode: ChatMode) => void
}) {
  const { t } = useTranslation()
  // Two toggle buttons, of which aria-pressed marks the current one. Pressing that one again still
  // calls onChange with the same mode, so the handler must bear a repeat.
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset would bring a form's look and meaning.
    <div
      role="group"
      aria-label={t("ai_chat.mode")}
      className="flex rounded-full bg-muted p-0.5 @max-[18rem]:order-last @max-[18rem]:mb-1 @max-[18rem]:ml-auto"
    >
      {(["ask", "agent"] as const).map((one) => (
        <button
          key={one}
          type="button"
          data-testid={`chat-mode-${one}`}
          aria-pressed={mode === one}
          onClick={() => onChange(one)}
          className={cn(
            "touch-target flex h-8 items-center gap-1 rounded-full px-2.5 text-xs font-medium whitespace-nowrap",
            "transition-colors duration-150 ease-calm",
            mode === one ? CHAT_MODE_LOOK[one] : "text-muted-foreground hover:text-foreground",
          )}
        >
          {one === "agent" && <Bot aria-hidden="true" className="size-3.5" />}
          {CHAT_MODE_LABELS[one]}
        </button>
      ))}
    </div>
  )
}

interface ChatPanelMenuProps {
  /**
   * Null when no panel is open; then no item is highlighted.
   */
  activePanel: ChatPanelId | null
  onSelect: (panel: ChatPanelId) => void
}

/**
 * Choosing an item always reports its id, even that of the open panel, so this menu can't close a
 * panel as ChatSidebar can.
 */
export function ChatPanelMenu({ activePanel, onSelect }: ChatPanelMenuProps) {
  const { t } = useTranslation()
  return (
    <Menu>
      <MenuTrigger asChild>
        <Button
          variant="ghost"
          size="icon"
          data-testid="chat-panel-menu-trigger"
          aria-label={t("ai_chat.open_panels")}
        >
          <MenuIcon />
        </Button>
      </MenuTrigger>
      <MenuContent align="start" sideOffset={6} data-testid="chat-panel-menu">
        {CHAT_PANELS.map(({ id, icon: Icon, labelKey }) => (
          <MenuItem
            key={id}
            data-testid={`chat-panel-menu-item-${id}`}
            className={cn(activePanel === id && "bg-accent text-accent-foreground")}
            onSelect={() => onSelect(id)}
          >
            <Icon />
            {t(labelKey)}
          </MenuItem>
        ))}
      </MenuContent>
    </Menu>
  )
}
