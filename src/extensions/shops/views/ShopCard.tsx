/*
 * Shows a shop as one large button for the list, with its avatar, name, rating, opening state,
 * offers and distance. What a press does is left to the caller. The avatar is separate because the
 * profile shows it too, at another size.
 */
import { Star } from "lucide-react"
import { cn } from "@/core/ui"
import { useTranslation, withDecimals } from "@/i18n"
import { openColour } from "../model/markers"
import type { ShopRecord } from "../model/shops"

/**
 * The parts inside are spans even where they look like blocks, since a button may hold only
 * phrasing content in HTML. The whole card is one press target, so nothing inside it may be a
 * button or link of its own.
 */
export function ShopCard({ shop, onClick }: { shop: ShopRecord; onClick: () => void }) {
  const { t } = useTranslation()
  const { id, offers_count } = shop
  return (
    <button
      type="button"
      data-testid={`shop-card-${id}`}
      onClick={onClick}
      className={cn(
        "flex w-full items-center gap-3 rounded-2xl border bg-card p-3 text-left transition-colors hover:border-ring",
        shop.is_promoted && "border-warn/40 bg-[color-mix(in_oklab,var(--warn)_8%,var(--card))]",
      )}
    >
      <span className="relative shrink-0">
        <ShopAvatar shop={shop} className="size-[38px] text-sm" />
        <span
          data-testid={`shop-dot-${id}`}
          style={{ background: openColour(shop) }}
          className="absolute -right-0.5 -bottom-0.5 size-[9px] rounded-full ring-2 ring-card"
        />
      </span>
      <span className="min-w-0 flex-1">
        <span className="flex items-center gap-2">
          <span data-testid={`shop-name-${id}`} className="truncate font-medium">
            {shop.name}
          </span>
          {shop.is_promoted && (
            <span
              data-testid={`shop-ad-${id}`}
              className="rounded-sm border border-warn/50 px-1 text-xs text-warn"
            >
              {t("shops.ad")}
            </span>
          )}
        </span>
        <span
          data-testid={`shop-addr-${id}`}
          className="block truncate text-sm text-muted-foreground"
        >
          {shop.address}
        </span>
        <span className="mt-1 flex flex-wrap items-center gap-x-3 gap-y-1 text-xs">
          <span
            data-testid={`shop-rating-${id}`}
            className="tabular inline-flex items-center gap-1 font-medium"
          >
            <Star aria-hidden="true" className="size-3.5 fill-amber-500 text-amber-500" />
            {withDecimals(shop.rating, 1)}
          </span>
          <span
            data-testid={`shop-status-${id}`}
            className={shop.is_open ? "text-leaf" : "text-muted-foreground"}
          >
            {shop.is_open ? t("shops.open_now") : t("shops.closed_now")}
          </span>
          {offers_count > 0 && (
            <span
              data-testid={`shop-offers-${id}`}
              className="rounded-full bg-accent px-2 py-0.5 text-accent-foreground"
            >
              {t("shops.offers_count", { count: offers_count })}
            </span>
          )}
        </span>
      </span>
      <span data-testid={`shop-dist-${id}`} className="shrink-0 text-center">
        <span className="tabular block text-xl leading-none font-semibold">{shop.distance_km}</span>
        <span className="text-xs text-muted-foreground">km</span>
      </span>
    </button>
  )
}

/**
 * Hidden from screen readers, as both places that use it print the shop's name beside it. The
 * colours stored with the shop are CSS class names, not colour values, unlike the background of
 * the dot. It has no size of its own, so `className` must bring one.
 */
export function ShopAvatar({ shop, className }: { shop: ShopRecord; className: string }) {
  return (
    <span
      aria-hidden="true"
      className={cn(
        "flex shrink-0 items-center justify-center rounded-md font-semibold",
        shop.avatar_bg,
        shop.avatar_color,
        className,
      )}
    >
      {shop.avatar_initials}
    </span>
  )
}
