/*
 * Draws one module of the catalog as a card with its name, version, size, progress and buttons.
 * What the module is comes from the catalog entry, and what is happening to it from the prepared
 * card state; the card keeps no state and passes clicks to its callbacks. Selecting the card and
 * acting on the module are separate clicks that share the same surface.
 */
import { Blocks, Download, type LucideIcon, RotateCw } from "lucide-react"
import { Badge, Button, cn, formatFileSize } from "@/core/ui"
import { type ModuleCatalogEntry, preferredChannel } from "@/extensions/installer"
import { useTranslation } from "@/i18n"
import type { BusyKey, ModuleAction, ModuleCardView } from "./model/moduleCardView"

type ModuleCardProps = {
  entry: ModuleCatalogEntry
  /**
   * Already worked out by the caller: the card shows the badge, action and progress as given and
   * doesn't derive them from `entry`.
   */
  cardState: ModuleCardView
  onInstall: () => void
  onOpen: () => void
  onSelect: () => void
}

/**
 * Partial, because an action without an entry here, such as `open`, gets a button with text alone.
 */
const ACTION_ICONS: Partial<Record<ModuleAction, LucideIcon>> = {
  install: Download,
  update: Download,
  retry: RotateCw,
}

export function ModuleCard({ entry, cardState, onInstall, onOpen, onSelect }: ModuleCardProps) {
  const { t, i18n } = useTranslation()
  const { slug } = entry
  const { badge, action, busyKey, progressPct, error, canStillOpen } = cardState
  // Stays empty when there is no action, and then the button isn't drawn either.
  const Icon = action && ACTION_ICONS[action]
  // Null for a module that lists no channels; the version and size are then left out, but the
  // buttons don't depend on it.
  const release = preferredChannel(entry)
  // The catalog allows a number or a string: "2048" becomes 2048, while a text such as "n/a"
  // becomes NaN and is caught by the isFinite test below.
  const size = Number(release?.estimatedSizeBytes)
  // The title's button stretches over the card through its `after` layer, which is placed against
  // the article's `relative`. The footer's buttons are `relative` too and come later, so they lie
  // above that layer and get their own clicks. Of the two, the first one shown takes `ml-auto` and
  // pushes the pair to the right. Apart from `open`, an action calls onInstall, so updating and
  // retrying run the same callback as a first install.
  return (
    <article
      data-testid={`ombrix-card-${slug}`}
      data-state={busyKey ?? badge ?? "idle"}
      className="relative flex h-full flex-col gap-3 rounded-2xl border bg-card p-4 transition-colors hover:border-ring"
    >
      <header className="flex items-start gap-3">
        <ModuleIcon entry={entry} />
        <div className="min-w-0 flex-1">
          <h2 className="truncate font-semibold">
            {/* Reaches over the whole card. */}
            <button type="button" onClick={onSelect} className="after:absolute after:inset-0">
              {entry.displayName}
            </button>
          </h2>
          <p className="line-clamp-2 text-sm text-muted-foreground">{entry.description}</p>
        </div>
        {badge && <Badge data-testid={`ombrix-badge-${slug}`}>{t(`ombrix.badge_${badge}`)}</Badge>}
      </header>
      {busyKey && <Progress slug={slug} busyKey={busyKey} percent={progressPct} />}
      {error && (
        <p data-testid={`ombrix-error-${slug}`} className="text-sm text-destructive">
          {t("ombrix.error")}
        </p>
      )}
      <footer className="mt-auto flex min-h-11 items-center justify-between gap-3">
        {release && (
          <p className="tabular text-xs text-muted-foreground">
            <span className="sr-only">{t("ombrix.detail.version")} </span>v{release.moduleSemver}
            {Number.isFinite(size) && (
              <>
                {" · "}
                <span className="sr-only">{t("ombrix.detail.size")} </span>
                {formatFileSize(size, i18n.language)}
              </>
            )}
          </p>
        )}
        {canStillOpen && (
          <Button data-testid={`ombrix-open-${slug}`} onClick={onOpen} className="relative ml-auto">
            {t("ombrix.open")}
          </Button>
        )}
        {action && (
          <Button
            variant={action === "install" || action === "retry" ? "outline" : "default"}
            data-testid={`ombrix-${action}-${slug}`}
            onClick={action === "open" ? onOpen : onInstall}
            className={cn("relative", !canStillOpen && "ml-auto")}
          >
            {Icon && <Icon aria-hidden="true" />}
            {t(`ombrix.${action}`)}
          </Button>
        )}
      </footer>
    </article>
  )
}

/**
 * The image has an empty `alt` because the module's name stands right beside it and would
 * otherwise be read twice.
 */
function ModuleIcon({ entry }: { entry: ModuleCatalogEntry }) {
  return entry.icon ? (
    <img src={entry.icon} alt="" className="size-10 shrink-0 rounded-md object-cover" />
  ) : (
    <span className="flex size-10 shrink-0 items-center justify-center rounded-md bg-muted text-muted-foreground">
      <Blocks aria-hidden="true" className="size-5" />
    </span>
  )
}

/**
 * A null percent means that the amount isn't known: the bar pulses at zero width and
 * `aria-valuenow` is left out, which marks it as indeterminate for assistive technology. A percent
 * of 40 gives a width of 40% and a value of 40.
 */
function Progress(props: { slug: string; busyKey: BusyKey; percent: number | null }) {
  const { slug, busyKey, percent } = props
  const { t } = useTranslation()
  // Serves twice, as the bar's accessible name and as the visible line below it.
  const text = t(`ombrix.${busyKey}`)
  return (
    <div data-testid={`ombrix-progress-${slug}`} className="space-y-1.5">
      <div
        role="progressbar"
        aria-label={text}
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={percent ?? undefined}
        className={cn(
          "h-2 overflow-hidden rounded-full bg-muted",
          percent === null && "animate-pulse",
        )}
      >
        <div
          className="h-full rounded-full bg-leaf transition-[width]"
          style={{ width: `${percent ?? 0}%` }}
        />
      </div>
      <p className="text-xs text-muted-foreground">{text}</p>
    </div>
  )
}
