import { useEffect, useRef, useState } from "react"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { formatAge } from "@/live/views"
import "../overview.css"

interface ReadingIndicatorProps {
  detected: boolean
  agoMs: number | null
  /** Beside other things in a line, instead of as a tile of its own. */
  inline?: boolean
}

const BLINK_MS = 450

/** True for a moment when a reading arrived. */
function useBlink({ detected, agoMs }: ReadingIndicatorProps): boolean {
  const [blinking, setBlinking] = useState(false)
  const previous = useRef(agoMs)

  useEffect(() => {
    const before = previous.current
    previous.current = agoMs
    if (detected && agoMs !== null && (before === null || agoMs < before)) setBlinking(true)
  }, [detected, agoMs])

  useEffect(() => {
    if (!blinking) return
    const timer = setTimeout(() => setBlinking(false), BLINK_MS)
    return () => clearTimeout(timer)
  }, [blinking])

  return blinking
}

export function ReadingIndicator(props: ReadingIndicatorProps) {
  const { detected, agoMs, inline = false } = props
  const { t } = useTranslation()
  const blinking = useBlink(props)
  const age = agoMs === null ? null : formatAge(agoMs)
  const ago = age && t(`overview.v2.${age.key}`, { n: age.n })
  const reading = ago ? t("overview.v2.last_reading", { ago }) : t("overview.v2.never_read")
  return (
    <span
      role="img"
      data-testid="ov2-state"
      aria-label={detected ? reading : `${t("overview.v2.no_signal")} · ${reading}`}
      className={cn(
        "tabular flex shrink-0 items-center text-xs whitespace-nowrap text-muted-foreground",
        inline ? "gap-1.5" : "min-w-9 flex-col justify-center gap-1.5",
      )}
    >
      <span className="relative size-2">
        {blinking && (
          <span
            className="absolute inset-0 rounded-full border border-leaf"
            style={{ animation: `ov2-reading-blink ${BLINK_MS}ms ease-out both` }}
          />
        )}
        <span
          className={cn(
            "absolute inset-0 rounded-full",
            detected ? "bg-leaf" : "bg-muted-foreground/60",
          )}
        />
      </span>
      <span>{ago ?? "— s"}</span>
    </span>
  )
}
