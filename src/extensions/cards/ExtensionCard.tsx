/*
 * Draws an extension as a card with a preview, its texts and a label for its state, and exports
 * the badge that lies on the preview. Whether the extension is active decides the border, the
 * check mark and the label at the bottom. The card changes nothing itself: a click anywhere on it
 * calls `onClick`, also where the label says install.
 */
import { Check } from "lucide-react"
import { cn } from "@/core/ui"
import type { ExtensionRecord } from "@/extensions/catalogue"
import { ExtensionCardPreview } from "@/extensions/previews"
import { useTranslation } from "@/i18n"

type ExtensionCardProps = { ext: ExtensionRecord; onClick: () => void }

export function ExtensionCard({ ext, onClick }: ExtensionCardProps) {
  const { t } = useTranslation()
  // Any other status, whatever its reason, gets the look and the label of an extension that isn't
  // installed.
  const isActive = ext.tenant_status === "active"
  // The whole card is one button, so its content is built from spans: HTML allows no block
  // elements or further controls inside a button. `h-full` and `mt-auto` keep the bottom labels of
  // a row level when the descriptions differ in length, and the gradient blends the preview into
  // the card's colour.
  return (
    <button
      type="button"
      data-testid={`ext-card-${ext.slug}`}
      onClick={onClick}
      className={cn(
        "flex h-full w-full flex-col overflow-hidden rounded-2xl border bg-card text-left",
        "transition-colors duration-150 ease-calm hover:border-ring",
        isActive && "border-leaf/50 ring-1 ring-leaf/30",
      )}
    >
      <span className="relative block aspect-[3/1] w-full sm:aspect-video overflow-hidden bg-accent">
        <ExtensionCardPreview slug={ext.slug} />
        <span className="absolute inset-0 bg-linear-to-t from-card to-transparent to-60%" />
        <LiveBadge className="absolute top-3 left-3">LIVE</LiveBadge>
        {isActive && (
          <span className="absolute top-3 right-3 inline-flex items-center gap-1 rounded-full bg-card px-2 py-0.5 text-xs font-medium text-leaf">
            <Check aria-hidden="true" className="size-3" />
            {t("extensions.status_active")}
          </span>
        )}
      </span>
      <span className="flex flex-1 flex-col gap-1 px-4 pb-4">
        <span className="font-semibold">{ext.name}</span>
        <span className="text-xs text-muted-foreground">{ext.author}</span>
        <span className="mt-1 line-clamp-3 text-sm">{ext.description}</span>
        <span
          className={cn(
            "mt-auto w-fit translate-y-1 rounded-full px-3 py-1 text-xs font-medium",
            isActive
              ? "bg-accent text-accent-foreground"
              : "bg-secondary text-secondary-foreground",
          )}
        >
          {isActive ? t("extensions.installed") : t("extensions.install")}
        </span>
      </span>
    </button>
  )
}

/**
 * The caller's classes come after the badge's own, which is how the card pins it to a corner. The
 * dot is drawn before the text and carries no meaning for screen readers.
 */
export function LiveBadge({ className, children }: React.ComponentProps<"span">) {
  return (
    <span
      className={cn(
        "inline-flex w-fit items-center gap-1.5 rounded-full bg-black/70 px-2 py-0.5 text-xs font-medium text-white",
        className,
      )}
    >
      <span className="size-1.5 animate-pulse rounded-full bg-emerald-400" />
      {children}
    </span>
  )
}
