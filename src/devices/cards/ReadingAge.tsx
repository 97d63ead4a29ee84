import { useEffect, useRef } from "react"
import { cn } from "@/core/ui"
import type { DeviceView } from "@/devices/live"
import { useTranslation } from "@/i18n"

interface ReadingAgeProps {
  view: DeviceView | undefined
  motion: boolean
}

const PULSE: Keyframe[] = [
  { transform: "scale(1)", boxShadow: "0 0 0 0 rgb(16 185 129 / 0.6)" },
  { transform: "scale(1.4)" },
  { transform: "scale(1)", boxShadow: "0 0 0 4px rgb(16 185 129 / 0)" },
]

export function ReadingAge({ view, motion }: ReadingAgeProps) {
  const { t } = useTranslation()
  const dot = useRef<HTMLSpanElement>(null)
  const lastAt = view?.lastAt ?? null
  const seenAt = useRef(lastAt)

  useEffect(() => {
    if (lastAt === seenAt.current) return
    seenAt.current = lastAt
    if (!motion || lastAt === null) return
    const pulse = dot.current?.animate?.(PULSE, { duration: 650, easing: "ease-out" })
    return () => pulse?.cancel()
  }, [lastAt, motion])

  const agoMs = view?.agoMs ?? null
  const ago = agoMs === null ? "—" : t("overview.v2.ago_s", { n: Math.floor(agoMs / 1000) })
  return (
    <p
      role="status"
      aria-live="off"
      aria-label={
        agoMs === null ? t("overview.v2.never_read") : t("overview.v2.last_reading", { ago })
      }
      data-testid="device-card-state"
      className="tabular flex min-w-0 items-center gap-2 text-xs whitespace-nowrap text-muted-foreground"
    >
      <span
        ref={dot}
        aria-hidden="true"
        className={cn(
          "size-2 shrink-0 rounded-full",
          lastAt === null ? "bg-muted-foreground/50" : "bg-leaf",
        )}
      />
      {ago}
    </p>
  )
}
