import type { ReactNode } from "react"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"

type BoardRing = "none" | "ok" | "bad" | "off"

export const RING_STYLES: Record<BoardRing, string> = {
  none: "",
  ok: "border-emerald-500/60",
  bad: "border-rose-500 ring-1 ring-rose-500",
  off: "border-border",
}

interface BoardTileProps {
  testId: string
  label: string
  /** Background class of the small square before the label. */
  square: string
  count?: number
  ring?: BoardRing
  dimmed?: boolean
  onOpen?: () => void
  children: ReactNode
}

export function BoardTile(props: BoardTileProps) {
  const { testId, label, square, count, ring = "none", dimmed, onOpen, children } = props
  const heading = (
    <>
      <span aria-hidden className={cn("size-2.5 shrink-0 rounded-xs", square)} />
      <span className="min-w-0 flex-1 truncate text-left text-sm font-semibold">{label}</span>
      {count !== undefined && (
        <span data-testid={`${testId}-count`} className="tabular text-lg font-semibold">
          {count}
        </span>
      )}
    </>
  )
  const headingLook = "flex min-h-11 w-full items-center gap-2 rounded-md px-1"
  return (
    <section
      data-testid={testId}
      className={cn(
        "flex min-h-24 min-w-0 flex-col rounded-2xl border bg-card p-2",
        RING_STYLES[ring],
        dimmed && "bg-transparent text-muted-foreground",
      )}
    >
      {onOpen ? (
        <button
          type="button"
          data-testid={`${testId}-open`}
          onClick={onOpen}
          className={cn(headingLook, "transition-colors hover:bg-accent/60")}
        >
          {heading}
        </button>
      ) : (
        <div className={headingLook}>{heading}</div>
      )}
      {children}
    </section>
  )
}

interface BoardRowProps {
  testId: string
  leading?: ReactNode
  text: ReactNode
  when?: string
  onClick?: () => void
}

export function BoardRow({ testId, leading, text, when, onClick }: BoardRowProps) {
  const content = (
    <>
      {leading}
      <span className="min-w-0 flex-1">
        <span className="line-clamp-3 leading-snug break-words">{text}</span>
        {when && <span className="tabular block text-xs text-muted-foreground">{when}</span>}
      </span>
    </>
  )
  const look = "flex min-h-11 w-full items-center gap-2 rounded-md px-1 py-1.5 text-left text-sm"
  return onClick ? (
    <button
      type="button"
      data-testid={testId}
      onClick={onClick}
      className={cn(look, "transition-colors hover:bg-accent/60")}
    >
      {content}
    </button>
  ) : (
    <div data-testid={testId} className={look}>
      {content}
    </div>
  )
}

/** A line that says something about the tile instead of listing an item. */
export function BoardNote({ testId, children }: { testId: string; children: ReactNode }) {
  return (
    <p
      data-testid={testId}
      className="flex items-center gap-1.5 px-1 py-1.5 text-sm text-muted-foreground"
    >
      {children}
    </p>
  )
}

interface MoreLinkProps {
  testId: string
  count: number
  onClick: () => void
}

export function MoreLink({ testId, count, onClick }: MoreLinkProps) {
  const { t } = useTranslation()
  return (
    <button
      type="button"
      data-testid={testId}
      onClick={onClick}
      className="min-h-11 px-1 text-left text-sm font-medium text-primary hover:underline"
    >
      {t("areas.board.more", "+{{count}} más", { count })}
    </button>
  )
}
