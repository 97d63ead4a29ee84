/*
 * Fills its nearest positioned ancestor with an opaque cover showing a spinner, a waiting text and
 * the given name; `role="status"` lets screen readers announce it without moving focus.
 */
import { Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"

export function CanvasLoadingScreen({ name }: { name: string }) {
  const { t } = useTranslation()
  return (
    <div
      role="status"
      data-testid="canvas-loading-screen"
      className="absolute inset-0 z-30 flex flex-col items-center justify-center gap-3 bg-background"
    >
      <Spinner className="size-8" />
      <p className="text-muted-foreground">{t("rooms.canvas_loading", "Preparando sala…")}</p>
      <p className="max-w-full px-6 text-center text-title font-semibold break-words">{name}</p>
    </div>
  )
}
