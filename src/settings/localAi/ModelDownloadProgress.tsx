/*
 * Shows how far a model download has come, with buttons to pause or resume and to cancel.
 * Everything is derived from the view on each render, so the bar moves only when the caller passes
 * a new one.
 */
import { Pause, Play, X } from "lucide-react"
import { Button, formatFileSize } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { type ModelDownloadView, modelDownloadPercent } from "./model/modelView"

interface ModelDownloadProgressProps {
  view: ModelDownloadView
  onPause(): void
  onResume(): void
  onCancel(): void
}

export function ModelDownloadProgress(props: ModelDownloadProgressProps) {
  const { view, onPause, onResume, onCancel } = props
  const { t, i18n } = useTranslation()
  // Feeds the bar's width, the value for screen readers and the text, so all three always agree.
  // It must stay within 0 to 100, the limits given to the progress bar.
  const percent = modelDownloadPercent(view)
  const sizeOf = (bytes: number) => formatFileSize(bytes, i18n.language)
  // Chooses handler, icon and label of the one button together. In a state other than "pausado" it
  // offers to pause.
  const isPaused = view.state === "pausado"
  return (
    <div data-testid="local-ai-progress" className="space-y-3">
      <div
        role="progressbar"
        aria-label={t("settings.local_ai.progress_aria")}
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={percent}
        className="h-2 overflow-hidden rounded-full bg-muted"
      >
        <div
          className="h-full rounded-full bg-leaf transition-[width]"
          style={{ width: `${percent}%` }}
        />
      </div>
      <p className="tabular text-sm text-muted-foreground">
        {t("settings.local_ai.progress_bytes", {
          downloaded: sizeOf(view.downloadedBytes),
          total: sizeOf(view.totalBytes),
          percent,
        })}
      </p>
      <div className="flex flex-wrap gap-2">
        <Button variant="outline" onClick={isPaused ? onResume : onPause}>
          {isPaused ? <Play aria-hidden /> : <Pause aria-hidden />}
          {t(`settings.local_ai.actions.${isPaused ? "resume" : "pause"}`)}
        </Button>
        <Button variant="ghost" onClick={onCancel}>
          <X aria-hidden />
          {t("settings.local_ai.actions.cancel")}
        </Button>
      </div>
    </div>
  )
}
