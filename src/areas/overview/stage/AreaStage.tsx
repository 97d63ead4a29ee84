import { Tent } from "lucide-react"
import { memo } from "react"
import { useOnlineStatus } from "@/core/platform"
import { cn, ErrorState, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { AreaStagePager, type AreaStagePagerProps } from "./AreaStagePager"

export interface StageAreas extends Pick<AreaStagePagerProps, "rooms"> {
  /** The areas are still being read. */
  isLoading: boolean
  /** There may be areas that can't be shown. */
  isFailed: boolean
  onRetry: () => void
}

interface AreaStageProps extends AreaStagePagerProps, StageAreas {
  className?: string
}

export const AreaStage = memo(function AreaStage(props: AreaStageProps) {
  const { isLoading, isFailed, onRetry, className, ...stage } = props
  const { t } = useTranslation()
  return (
    <section
      data-testid="ov2-stage"
      aria-label={t("overview.v2.stage_label")}
      className={cn("flex flex-col gap-2", className)}
    >
      <div className="relative isolate min-h-0 flex-1 overflow-hidden rounded-2xl">
        {stage.rooms.length > 0 ? (
          <AreaStagePager {...stage} />
        ) : isFailed && !isLoading ? (
          <ErrorState
            title={t("rooms.error_title", "Áreas no disponibles")}
            onRetry={onRetry}
            className="absolute inset-0 border py-2"
          />
        ) : (
          <Backdrop isLoading={isLoading} />
        )}
      </div>
      <OfflineNotice />
    </section>
  )
})

/** Takes its room from the picture: elsewhere it would push the relays away from under a finger. */
function OfflineNotice() {
  const { t } = useTranslation()
  const { isOnlineStable } = useOnlineStatus()
  return (
    !isOnlineStable && (
      <p role="status" className="rounded-xl border border-warn/40 bg-card px-3 py-2 text-sm">
        {t("common.offline")}
      </p>
    )
  )
}

function Backdrop({ isLoading }: { isLoading: boolean }) {
  return (
    <div className="absolute inset-0 flex items-center justify-center rounded-2xl border bg-accent/50">
      {isLoading ? (
        <Spinner className="size-7 fade-motion [animation-delay:250ms]" />
      ) : (
        <Tent aria-hidden strokeWidth={1} className="size-24 text-accent-foreground/35" />
      )}
    </div>
  )
}
