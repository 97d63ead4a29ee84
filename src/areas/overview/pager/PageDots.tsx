import { memo, useEffect, useRef } from "react"
import { cn } from "@/core/ui"
import type { AutoAdvance } from "./useAutoAdvance"
import "../overview.css"

interface PageDotsProps {
  label: string
  names: readonly string[]
  current: number
  onSelect: (page: number) => void
  /** Fills the current dot until the next page comes by itself. */
  countdown?: Pick<AutoAdvance, "runKey" | "running" | "delayMs">
  className?: string
}

export const PageDots = memo(function PageDots(props: PageDotsProps) {
  const { label, names, current, onSelect, countdown, className } = props
  const row = useRef<HTMLDivElement>(null)

  useEffect(() => {
    // Measuring at once would lay out the page twice.
    const frame = requestAnimationFrame(() => {
      const dot = row.current?.children[current]
      if (!row.current || !(dot instanceof HTMLElement)) return
      row.current.scrollLeft = dot.offsetLeft + dot.offsetWidth / 2 - row.current.clientWidth / 2
    })
    return () => cancelAnimationFrame(frame)
  }, [current])

  return (
    <div
      ref={row}
      role="tablist"
      aria-label={label}
      className={cn("relative flex justify-center-safe overflow-x-auto scrollbar-none", className)}
    >
      {names.map((name, index) => (
        <Dot
          key={name}
          name={name}
          index={index}
          onSelect={onSelect}
          isCurrent={index === current}
          countdown={index === current ? countdown : undefined}
        />
      ))}
    </div>
  )
})

interface DotProps extends Pick<PageDotsProps, "onSelect" | "countdown"> {
  name: string
  index: number
  isCurrent: boolean
}

const Dot = memo(function Dot({ name, index, onSelect, isCurrent, countdown }: DotProps) {
  return (
    <button
      type="button"
      role="tab"
      aria-selected={isCurrent}
      aria-label={name}
      onClick={() => onSelect(index)}
      // Contained, so that another current dot doesn't lay out the whole screen.
      className="flex size-11 shrink-0 items-center justify-center contain-strict"
    >
      <span
        className={cn(
          "h-1.5 overflow-hidden rounded-full",
          isCurrent ? "w-6 bg-foreground/30" : "w-1.5 bg-foreground/40",
        )}
      >
        {isCurrent && (
          <span
            key={countdown?.runKey}
            className="block h-full origin-left bg-foreground"
            style={
              countdown?.running
                ? { animation: `ov2-dot-fill ${countdown.delayMs}ms linear both` }
                : undefined
            }
          />
        )}
      </span>
    </button>
  )
})
