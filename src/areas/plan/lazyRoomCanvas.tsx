import { ArrowLeft } from "lucide-react"
import { lazyPart } from "@/core/lazy"
import { Button, ErrorState, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"

/** The canvas library is loaded with the first plan that is opened. */
export const RoomCanvas = lazyPart(() => import("./RoomCanvas").then((m) => m.RoomCanvas), {
  Waiting,
  Failed,
})

function Waiting({ onBack }: { onBack: () => void }) {
  const { t } = useTranslation()
  return (
    <div className="flex h-full flex-col items-center justify-center gap-3">
      <p className="flex items-center gap-3">
        <Spinner />
        {t("rooms.canvas_loading", "Preparando sala…")}
      </p>
      <Back onBack={onBack} />
    </div>
  )
}

function Failed({ onRetry, onBack }: { onRetry: () => void; onBack: () => void }) {
  const { t } = useTranslation()
  return (
    <div className="flex h-full flex-col items-center justify-center">
      <ErrorState className="pb-3" title={t("rooms.canvas_error_message")} onRetry={onRetry} />
      <Back onBack={onBack} />
    </div>
  )
}

function Back({ onBack }: { onBack: () => void }) {
  const { t } = useTranslation()
  return (
    <Button variant="ghost" onClick={onBack}>
      <ArrowLeft aria-hidden />
      {t("rooms.canvas_back", "Atrás")}
    </Button>
  )
}
