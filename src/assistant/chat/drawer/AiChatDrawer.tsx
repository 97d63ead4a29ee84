import { X } from "lucide-react"
import { type ReactNode, useEffect, useRef, useState } from "react"
import { useAiDrawerStore } from "@/assistant/context/screen"
import { lazyPart } from "@/core/lazy"
import { useBackButton, useFocusBack, useLayoutMode } from "@/core/platform"
import { Button, cn, ErrorBoundary, ErrorState, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { DrawerResizeHandle } from "./DrawerResizeHandle"
import { clampDrawerWidth, drawerWidthStyle } from "./model/drawerWidth"
import { useCurrentTabId } from "./useCurrentTabId"

// Nobody pays for the chat, and the Markdown it brings along, before its first opening.
const AiChatPanel = lazyPart(() => import("@/assistant/chat/panel").then((m) => m.AiChatPanel), {
  Waiting: PanelWaiting,
  Failed: PanelFailed,
})

export function AiChatDrawer() {
  const { t } = useTranslation()
  const { isOpen, widthDesktop, context, close, setWidthDesktop, resetWidth } = useAiDrawerStore()
  const isDesktop = useLayoutMode() === "desktop"
  const drawer = useRef<HTMLElement>(null)
  // Kept from then on: a conversation, and an answer being written, survive the closing.
  const [wasOpened, setWasOpened] = useState(isOpen)
  if (isOpen && !wasOpened) setWasOpened(true)

  useFollowedContext(isOpen)
  useFocusBack(isOpen)
  useEffect(() => {
    if (isOpen) drawer.current?.focus({ preventScroll: true })
  }, [isOpen])
  useBackButton(isOpen, close)
  useEffect(() => {
    if (!isOpen) return
    const closeOnEscape = (event: KeyboardEvent) => {
      // A menu or dialog above the drawer has taken the key for itself.
      if (event.key === "Escape" && !event.defaultPrevented) close()
    }
    window.addEventListener("keydown", closeOnEscape)
    return () => window.removeEventListener("keydown", closeOnEscape)
  }, [isOpen, close])

  const resize = (dx: number) =>
    setWidthDesktop(
      clampDrawerWidth(
        clampDrawerWidth(useAiDrawerStore.getState().widthDesktop, window.innerWidth) - dx,
        window.innerWidth,
      ),
    )

  return (
    <>
      {isOpen && !isDesktop && (
        <div
          aria-hidden="true"
          data-testid="ai-chat-backdrop"
          onClick={close}
          className="fixed inset-0 z-drawer bg-black/50 fade-motion"
        />
      )}
      <aside
        ref={drawer}
        tabIndex={-1}
        data-testid="ai-chat-drawer"
        data-context-count={context?.highlights?.length ?? 0}
        aria-label={t("nav.ai_assistant", "AI Assistant")}
        aria-hidden={!isOpen}
        inert={!isOpen}
        style={{ width: isDesktop ? drawerWidthStyle(widthDesktop) : "100vw" }}
        className={cn(
          "fixed inset-y-0 right-0 z-drawer max-w-[100vw] border-l bg-background outline-none",
          "duration-300 ease-out",
          // Visible at once when it opens: what is hidden can't take the focus.
          isOpen
            ? "translate-x-0 shadow-2xl transition-[translate]"
            : "pointer-events-none invisible translate-x-full transition-[translate,visibility]",
          !isDesktop && "pt-(--safe-top)",
        )}
      >
        {isDesktop && (
          <DrawerResizeHandle
            width={widthDesktop}
            onResize={resize}
            onReset={() => resetWidth("desktop")}
          />
        )}
        {wasOpened && (
          <ErrorBoundary fallback={(retry) => <PanelFailed onClose={close} onRetry={retry} />}>
            <AiChatPanel onClose={close} hostVisible={isOpen} />
          </ErrorBoundary>
        )}
      </aside>
    </>
  )
}

interface StandInProps {
  onClose: () => void
  children: ReactNode
}

/** What stands in the chat's place can be left too: on a phone it covers everything. */
function StandIn({ onClose, children }: StandInProps) {
  const { t } = useTranslation()
  return (
    <div className="p-2">
      <Button variant="ghost" size="icon" aria-label={t("ai_chat.close")} onClick={onClose}>
        <X />
      </Button>
      {children}
    </div>
  )
}

function PanelWaiting({ onClose }: { onClose: () => void }) {
  const { t } = useTranslation()
  return (
    <StandIn onClose={onClose}>
      <div className="flex justify-center py-12 fade-motion [animation-delay:250ms]">
        <Spinner label={t("common.loading")} className="size-7" />
      </div>
    </StandIn>
  )
}

function PanelFailed({ onClose, onRetry }: { onClose: () => void; onRetry: () => void }) {
  return (
    <StandIn onClose={onClose}>
      <ErrorState onRetry={onRetry} />
    </StandIn>
  )
}

/**
 * Whoever walks on with the drawer open asks about the screen that they see now. A closed one's
 * context would turn up on the assistant's own page, as if one still stood there.
 */
function useFollowedContext(isOpen: boolean) {
  const tabId = useCurrentTabId()
  const stoodAt = useRef(tabId)
  useEffect(() => {
    if (stoodAt.current === tabId) return
    stoodAt.current = tabId
    useAiDrawerStore.setState({ context: isOpen ? { tabId } : null })
  }, [tabId, isOpen])
}
