import { useEffect, useRef } from "react"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { type DeviceView, formatAge } from "@/live/views"

interface ReadingAgeProps {
  view: DeviceView | undefined
  motion: boolean
}

// Only what the browser can move without drawing again: a reading arrives every other moment.
const PULSE: Keyframe[] = [
  { transform: "scale(1)" },
  { transform: "scale(1.4)" },
  { transform: "scale(1)" },
]
const GLOW: Keyframe[] = [
  { transform: "scale(1)", opacity: 0.6 },
  { transform: "scale(2)", opacity: 0 },
]
const TIMING = { duration: 650, easing: "ease-out" }

export function ReadingAge({ view, motion }: ReadingAgeProps) {
  const { t } = useTranslation()
  const dot = useRef<HTMLSpanElement>(null)
  const glow = useRef<HTMLSpanElement>(null)
  const lastAt = view?.lastAt ?? null
  const seenAt = useRef(lastAt)

  useEffect(() => {
    if (lastAt === seenAt.current) return
    seenAt.current = lastAt
    if (!motion || lastAt === null) return
    const pulse = dot.current?.animate?.(PULSE, TIMING)
    const spreading = glow.current?.animate?.(GLOW, TIMING)
    return () => {
      pulse?.cancel()
      spreading?.cancel()
    }
  }, [lastAt, motion])

  const agoMs = view?.agoMs ?? null
  const age = agoMs === null ? null : formatAge(agoMs)
  const ago = age ? t(`overview.v2.${age.key}`, { n: age.n }) : "—"
  return (
    <p
      role="status"
      aria-live="off"
      aria-label={age ? t("overview.v2.last_reading", { ago }) : t("overview.v2.never_read")}
      data-testid="device-card-state"
      className="tabular flex min-w-0 items-center gap-2 text-xs whitespace-nowrap text-muted-foreground"
    >
      <span aria-hidden="true" className="relative size-2 shrink-0">
        <span ref={glow} className="absolute inset-0 rounded-full bg-[rgb(16_185_129)] opacity-0" />
        <span
          ref={dot}
          className={cn(
            "absolute inset-0 rounded-full",
            view?.detected ? "bg-leaf" : "bg-muted-foreground/50",
          )}
        />
      </span>
      {ago}
    </p>
  )
}
