/*
 * Places the chat's sidebar, its open panel and the conversation beside each other when there is
 * room. In a narrow container the sidebar is hidden and the panel lies over the conversation, with
 * a close button and a dark area that both call onClosePanel. The root is the container that these
 * breakpoints measure, also for the children, and its relative position holds the overlay inside
 * the chat.
 */
import { X } from "lucide-react"
import type { ReactNode } from "react"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"

interface ChatLayoutProps {
  sidebar: ReactNode
  /** The content of the open side panel. */
  sidebarPanel: ReactNode
  /**
   * Called from the narrow layout only; in a wide one both of its triggers are hidden, and the
   * sidebar has to close the panel.
   */
  onClosePanel: () => void
  children: ReactNode
}

/** Its own width decides, not the window's: a drawer on a wide screen is narrow too. */
export function ChatLayout({ sidebar, sidebarPanel, onClosePanel, children }: ChatLayoutProps) {
  const { t } = useTranslation()
  return (
    <div data-testid="chat-root" className="@container relative flex h-full min-h-0 w-full">
      <div className="hidden shrink-0 border-r @3xl:block">{sidebar}</div>
      {sidebarPanel && (
        <div
          data-testid="chat-panel-overlay"
          className="absolute inset-0 z-10 flex @3xl:static @3xl:z-auto @3xl:w-72 @3xl:shrink-0 @3xl:border-r"
        >
          <div className="flex w-[min(20rem,85%)] flex-col bg-card shadow-lg @3xl:w-full @3xl:shadow-none">
            <div className="flex justify-end border-b p-1 @3xl:hidden">
              <Button
                variant="ghost"
                size="icon"
                data-testid="chat-panel-close"
                aria-label={t("ai_chat.close")}
                onClick={onClosePanel}
              >
                <X />
              </Button>
            </div>
            <div className="min-h-0 flex-1 overflow-y-auto overscroll-contain p-4">
              {sidebarPanel}
            </div>
          </div>
          <div
            aria-hidden="true"
            onClick={onClosePanel}
            className="flex-1 bg-black/50 fade-motion @3xl:hidden"
          />
        </div>
      )}
      <div className="flex min-w-0 flex-1 flex-col">{children}</div>
    </div>
  )
}
