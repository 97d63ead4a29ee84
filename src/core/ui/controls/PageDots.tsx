import { type ComponentProps, memo, useEffect, useRef } from "react"
import { cn } from "../cn"

interface PageDotsProps extends Omit<ComponentProps<"div">, "onSelect" | "role"> {
  /** Tabs where only one page can be reached at a time, a group where several are in sight. */
  role: "tablist" | "group"
  names: readonly string[]
  current: number
  onSelect: (page: number) => void
  /** Fills the current dot until the next page comes by itself. */
  countdown?: {
    /** Another key for each countdown. */
    runKey: number
    running: boolean
    delayMs: number
  }
  dotTestId?: string
}

export const PageDots = memo(function PageDots(props: PageDotsProps) {
  const { role, names, current, onSelect, countdown, dotTestId, className, ...rest } = props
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
      {...rest}
      ref={row}
      role={role}
      className={cn("relative flex justify-center-safe overflow-x-auto scrollbar-none", className)}
    >
      {names.map((name, index) => (
        <Dot
          key={name}
          name={name}
          index={index}
          onSelect={onSelect}
          isTab={role === "tablist"}
          isCurrent={index === current}
          testId={dotTestId}
          countdown={index === current ? countdown : undefined}
        />
      ))}
    </div>
  )
})

interface DotProps extends Pick<PageDotsProps, "onSelect" | "countdown"> {
  name: string
  index: number
  isTab: boolean
  isCurrent: boolean
  testId?: string
}

const Dot = memo(function Dot(props: DotProps) {
  const { name, index, onSelect, isTab, isCurrent, testId, countdown } = props
  const state = isTab
    ? { role: "tab", "aria-selected": isCurrent }
    : { "aria-current": isCurrent ? ("page" as const) : undefined }
  return (
    <button
      type="button"
      {...state}
      aria-label={name}
      data-testid={testId}
      onClick={() => onSelect(index)}
      // Contained, so that another current dot doesn't lay out the whole screen. But not clipped:
      // with hundreds of dots that slows every drawing of the page.
      className="flex size-11 shrink-0 items-center justify-center rounded-md -outline-offset-2 contain-layout contain-size"
    >
      <span
        className={cn(
          "h-1.5 rounded-full forced-colors:border",
          isCurrent ? "w-6 overflow-hidden bg-foreground/30" : "w-1.5 bg-foreground/40",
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
