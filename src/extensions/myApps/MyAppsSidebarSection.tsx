/*
 * Lists the active extensions as sidebar buttons, with names when expanded and icons alone when
 * collapsed; a click hands the slug to onNavigate.
 */
import { cn } from "@/core/ui"
import { useExtensions } from "@/extensions/catalogue"
import { useTranslation } from "@/i18n"

/**
 * Limits the buttons, expanded or not. With seven active apps the first four get one, and the
 * expanded section reports 7 - 4 = 3 more; the collapsed one shows no such count.
 */
const SHOWN = 4

type MyAppsSidebarSectionProps = { onNavigate: (slug: string) => void; expanded: boolean }

export function MyAppsSidebarSection({ onNavigate, expanded }: MyAppsSidebarSectionProps) {
  const { t } = useTranslation()
  const { extensions } = useExtensions()
  // Filtered before the cut to four, so inactive extensions take no place and aren't counted as
  // more.
  const active = extensions.filter(({ tenant_status }) => tenant_status === "active")
  // Placed after the hooks, which must run on each render; it also keeps a heading from standing
  // over nothing.
  if (active.length === 0) return null
  return (
    <section data-testid="my-apps-section">
      {expanded && (
        <h2 className="px-3 py-1 text-[11px] font-semibold tracking-widest text-muted-foreground uppercase">
          {t("extensions.my_apps")}
        </h2>
      )}
      {active.slice(0, SHOWN).map(({ slug, name, icon_url }) => (
        <button
          key={slug}
          type="button"
          data-testid={`my-app-${slug}`}
          aria-label={name}
          title={expanded ? undefined : name}
          onClick={() => onNavigate(slug)}
          className={cn(
            "flex min-h-11 w-full items-center gap-3 rounded-md text-left text-sm hover:bg-muted",
            expanded ? "px-3" : "justify-center",
          )}
        >
          {icon_url ? (
            <img src={icon_url} alt="" className="size-5 shrink-0 rounded-sm object-cover" />
          ) : (
            <span className="size-5 shrink-0 rounded-sm bg-leaf/30" />
          )}
          {expanded && <span className="truncate">{name}</span>}
        </button>
      ))}
      {expanded && active.length > SHOWN && (
        <p className="px-3 py-1 text-xs text-muted-foreground">
          {t("extensions.more_apps", { more: active.length - SHOWN })}
        </p>
      )}
    </section>
  )
}
