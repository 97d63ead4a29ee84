import { cn } from "@/core/ui"
import { NavGlyph } from "./NavGlyph"
import type { NavEntry } from "./navEntries"

type NavSidebarItemProps = {
  item: NavEntry
  active: boolean
  expanded: boolean
  onClick: () => void
}

export function NavSidebarItem({ item, active, expanded, onClick }: NavSidebarItemProps) {
  return (
    <button
      type="button"
      data-nav=""
      data-testid={`desktop-nav-${item.id}`}
      aria-current={active ? "page" : undefined}
      aria-label={item.labelKey}
      title={expanded ? undefined : item.labelKey}
      onClick={onClick}
      className={cn(
        "relative flex min-h-11 w-full items-center gap-3 rounded-md px-3 text-left text-sm font-medium",
        "transition-colors duration-150 ease-calm",
        active
          ? "bg-accent text-accent-foreground before:absolute before:inset-y-2 before:left-0 before:w-[3px] before:rounded-full before:bg-leaf"
          : "text-muted-foreground hover:bg-muted hover:text-foreground",
      )}
    >
      <span className="flex size-8 shrink-0 items-center justify-center">
        <NavGlyph id={item.glyphId} size={24} />
      </span>
      {expanded && <span className="min-w-0 leading-tight break-words">{item.labelKey}</span>}
    </button>
  )
}
