import { Download } from "lucide-react"
import { useEffect } from "react"
import { getPlatformKind } from "@/core/platform"
import { useTranslation } from "@/i18n"
import { useUpdateProgressStore } from "./progressStore"
import { onDownloadProgress } from "./updateClient"

export function UpdateProgressToast() {
  const progress = useUpdateProgressStore((state) => state.progress)
  const isPhone = getPlatformKind() === "native"

  useEffect(() => {
    if (!isPhone) return
    const listening = onDownloadProgress(useUpdateProgressStore.getState().setProgress)
    return () => void listening.then((stop) => stop())
  }, [isPhone])

  if (!isPhone || progress === null || !(progress >= 0 && progress <= 1)) return null
  return <UpdateProgress progress={progress} />
}

export function UpdateProgress({ progress }: { progress: number }) {
  const { t } = useTranslation()
  const percent = `${Math.round(progress * 100)}%`

  return (
    <div
      role="status"
      aria-live="polite"
      className="pointer-events-none fixed inset-x-4 bottom-20 z-toast mx-auto max-w-md rounded-2xl border border-border bg-card p-4 text-card-foreground shadow-lg"
    >
      <div className="flex items-center gap-3">
        <Download className="size-5 shrink-0 animate-pulse text-primary" aria-hidden />
        <span className="min-w-0 flex-1 text-sm">
          {progress >= 1
            ? t("settings.update_applying", "Aplicando actualización...")
            : t("settings.update_downloading_progress", "Descargando actualización...")}
        </span>
        <span className="tabular text-sm font-medium">{percent}</span>
      </div>
      <div className="mt-3 h-1 overflow-hidden rounded-full bg-muted">
        <div
          className="h-full rounded-full bg-primary transition-[width] duration-200"
          style={{ width: percent }}
        />
      </div>
    </div>
  )
}
