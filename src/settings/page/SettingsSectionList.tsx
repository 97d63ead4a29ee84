import { ChevronRight } from "lucide-react"
import { getPlatformKind } from "@/core/platform"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { getVisibleSettingsSections, type SettingsSectionId } from "./sections"

interface SettingsSectionListProps {
  onSelect(id: SettingsSectionId): void
  activeId?: SettingsSectionId
  /** Whoever comes back from a section goes on where they left the list. */
  leftFrom?: SettingsSectionId
  className?: string
}

export function SettingsSectionList(props: SettingsSectionListProps) {
  const { onSelect, activeId, leftFrom, className } = props
  const { t } = useTranslation()
  return (
    <ul
      data-testid="settings-section-list"
      className={cn("divide-y overflow-hidden rounded-2xl border bg-card", className)}
    >
      {getVisibleSettingsSections(getPlatformKind()).map(({ id, icon: Icon, labelKey }) => (
        <li key={id}>
          <button
            type="button"
            // biome-ignore lint/a11y/noAutofocus: the focus was on this entry before.
            autoFocus={id === leftFrom}
            data-testid={`settings-row-${id}`}
            aria-current={id === activeId ? "true" : undefined}
            onClick={() => onSelect(id)}
            className={cn(
              "flex min-h-14 w-full items-center gap-3 px-4 text-left text-sm font-medium",
              "transition-colors hover:bg-accent/50 focus-visible:-outline-offset-2",
              id === activeId && "bg-accent text-accent-foreground",
            )}
          >
            <Icon aria-hidden className="size-5 shrink-0 text-leaf" />
            <span className="min-w-0 flex-1">{t(labelKey)}</span>
            <ChevronRight aria-hidden className="size-4 shrink-0 text-muted-foreground" />
          </button>
        </li>
      ))}
    </ul>
  )
}
