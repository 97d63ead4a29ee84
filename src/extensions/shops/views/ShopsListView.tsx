import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { BUILTIN_SHOPS } from "../model/builtinShops"
import { filterShops, SHOP_FILTERS } from "../model/shops"
import { useShopsGearStore } from "../shopsStore"
import { ShopCard } from "./ShopCard"
import { ViewHeader } from "./ViewHeader"

export function ShopsListView() {
  const { t } = useTranslation()
  const { shopFilter, setShopFilter, openProfile } = useShopsGearStore()
  const shops = filterShops(BUILTIN_SHOPS, shopFilter)
  return (
    <section data-testid="shops-view" className="space-y-4">
      <ViewHeader
        name="shops"
        title={t("shops.cat_grow_shops")}
        count={t("shops.near_count", { count: shops.length })}
      />
      <div data-testid="shops-filters" className="flex flex-wrap gap-2">
        {SHOP_FILTERS.map((filter) => (
          <button
            key={filter}
            type="button"
            data-testid={`filter-${filter}`}
            aria-pressed={filter === shopFilter}
            onClick={() => setShopFilter(filter)}
            className={cn(
              "touch-target min-h-9 rounded-full border px-4 text-sm",
              filter === shopFilter
                ? "border-transparent bg-accent text-accent-foreground"
                : "text-muted-foreground",
            )}
          >
            {t(`shops.filter_${filter}`)}
          </button>
        ))}
      </div>
      <ul data-testid="shops-list" className="space-y-2">
        {shops.map((shop) => (
          <li key={shop.id}>
            <ShopCard shop={shop} onClick={() => openProfile(shop.id)} />
          </li>
        ))}
      </ul>
    </section>
  )
}
