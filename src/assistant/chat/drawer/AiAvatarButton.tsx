import { useAiDrawerStore } from "@/assistant/context/screen"
import { useTranslation } from "@/i18n"
import { useAvatarRotation } from "./avatar"
import { useCurrentTabId } from "./useCurrentTabId"

export const TOPBAR_AVATAR_SIZE = 48

type AiAvatarButtonProps = { size?: number; animated?: boolean }

export function AiAvatarButton({ size = 36, animated = true }: AiAvatarButtonProps) {
  const { t } = useTranslation()
  const { src, key } = useAvatarRotation(animated)
  const tabId = useCurrentTabId()
  return (
    <button
      type="button"
      data-testid="ai-avatar-btn"
      aria-label={t("nav.open_ai", "Abrir IA")}
      title="IA"
      onClick={() => useAiDrawerStore.getState().toggle({ tabId })}
      style={{ width: size + 4, height: size + 4 }}
      className="touch-target flex items-center justify-center rounded-full transition-transform duration-150 ease-calm hover:scale-105 active:scale-95"
    >
      {/* A new element for each picture: its own animation starts from the beginning. */}
      <img key={key} src={src} alt="IA" width={size} height={size} className="object-contain" />
    </button>
  )
}
