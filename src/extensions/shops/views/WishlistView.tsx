import { ShoppingCart } from "lucide-react"
import { Button, cn, EmptyState } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { WishlistItem } from "../model/gear"
import { useShopsGearStore } from "../shopsStore"
import { GearRow } from "./GearRow"
import { ViewHeader } from "./ViewHeader"

export function WishlistView() {
  const { t } = useTranslation()
  const wishlist = useShopsGearStore((store) => store.wishlist)
  return (
    <section data-testid="wishlist-view" className="space-y-4">
      <ViewHeader
        name="wishlist"
        title={t("shops.view_wishlist")}
        count={t("shops.items_count", { count: wishlist.length })}
        addable
      />
      {wishlist.length === 0 && (
        <EmptyState data-testid="wishlist-empty" title={t("shops.wishlist_empty")} />
      )}
      <ul data-testid="wishlist-list" className="space-y-2">
        {wishlist.map((item) => (
          <WishlistRow key={item.id} item={item} />
        ))}
      </ul>
    </section>
  )
}

const PRIORITIES: Record<WishlistItem["priority"], { lit: number; colour: string }> = {
  high: { lit: 3, colour: "bg-rose-500" },
  medium: { lit: 2, colour: "bg-amber-500" },
  low: { lit: 1, colour: "bg-muted-foreground" },
}

function WishlistRow({ item }: { item: WishlistItem }) {
  const { t } = useTranslation()
  const moveToShopping = useShopsGearStore((store) => store.moveToShopping)
  const { lit, colour } = PRIORITIES[item.priority]
  return (
    <GearRow
      testId={`wish-${item.id}`}
      lead={
        <span
          role="img"
          aria-label={`${lit} / 3`}
          data-testid={`priority-${item.id}`}
          className="flex gap-1"
        >
          {[1, 2, 3].map((dot) => (
            <span
              key={dot}
              className={cn("size-[5px] rounded-full", dot <= lit ? colour : "bg-border")}
            />
          ))}
        </span>
      }
      actions={
        <Button
          variant="outline"
          data-testid={`wish-buy-${item.id}`}
          onClick={() => moveToShopping(item.id)}
        >
          <ShoppingCart aria-hidden="true" />
          {t("shops.buy")}
        </Button>
      }
    >
      <p className="font-medium">{item.name}</p>
      <p className="text-muted-foreground">
        {t(`shops.category_${item.category}`)} · €{item.price_min}–{item.price_max}
      </p>
    </GearRow>
  )
}
