/*
 * Shows the assistant's side drawer and a round button that toggles it. Both use one module-level
 * store, so they need no common parent or props, and each mounted copy shares the same open flag.
 * The drawer itself holds a title and an empty state.
 */
import { Bot } from "lucide-react"
import { create } from "zustand"
import { Dialog, DialogTitle, EmptyState, SheetContent } from "@/core/ui"
import { useTranslation } from "@/i18n"

export const TOPBAR_AVATAR_SIZE = 48

/**
 * The dialog writes the value it is given when it closes itself, while the button flips the stored
 * one.
 */
const useDrawerStore = create(() => ({ open: false }))

export function AiChatDrawer() {
  const { t } = useTranslation()
  const open = useDrawerStore((drawer) => drawer.open)
  return (
    <Dialog open={open} onOpenChange={(next) => useDrawerStore.setState({ open: next })}>
      <SheetContent side="right" data-testid="ai-chat-drawer" aria-describedby={undefined}>
        <DialogTitle>{t("nav.ai_assistant", "AI Assistant")}</DialogTitle>
        <EmptyState icon={<Bot />} title={t("ai_chat.provider_unavailable")} />
      </SheetContent>
    </Dialog>
  )
}

type AiAvatarButtonProps = { size?: number; animated?: boolean }

export function AiAvatarButton({ size = 36 }: AiAvatarButtonProps) {
  const { t } = useTranslation()
  return (
    <button
      type="button"
      data-testid="ai-avatar-btn"
      aria-label={t("nav.open_ai", "Open the assistant")}
      onClick={() => useDrawerStore.setState(({ open }) => ({ open: !open }))}
      style={{ width: size, height: size }}
      className="flex items-center justify-center rounded-full bg-accent text-accent-foreground"
    >
      <Bot aria-hidden="true" />
    </button>
  )
}
