/*
 * Lists what the user means to buy, and offers three ways off the list for each item: bought, back
 * to the wishes, or deleted. The rows call the store's actions, which change the lists, and the
 * new list then renders this view again. An empty list gets a message.
 */
import { Check, Trash2 } from "lucide-react"
import { Button, EmptyState } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { ShoppingItem } from "../model/gear"
import { useShopsGearStore } from "../shopsStore"
import { CategoryIcon, GearRow, ShopLink } from "./GearRow"
import { ViewHeader } from "./ViewHeader"

export function ShoppingListView() {
  const { t } = useTranslation()
  // Selects one list, so that changes to the map or filter do not render the view again.
  const shoppingList = useShopsGearStore((store) => store.shoppingList)
  return (
    <section data-testid="compra-view" className="space-y-4">
      <ViewHeader
        name="compra"
        title={t("shops.shopping_list")}
        count={t("shops.items_count", { count: shoppingList.length })}
        addable
      />
      {shoppingList.length === 0 && (
        <EmptyState data-testid="compra-empty" title={t("shops.shopping_list_empty")} />
      )}
      <ul data-testid="compra-list" className="space-y-2">
        {shoppingList.map((item) => (
          <ShoppingRow key={item.id} item={item} />
        ))}
      </ul>
    </section>
  )
}

/**
 * Each button removes the row, and a second press on it finds no such item and changes no list.
 * Buying carries the quantity and the shop over to the equipment: the three sample probes become
 * one entry with "×3". Going back to the wishes drops both, so a later return to this list starts
 * at one piece with no shop.
 */
function ShoppingRow({ item }: { item: ShoppingItem }) {
  const { t } = useTranslation()
  const { markPurchased, moveToWishlist, deleteShoppingItem } = useShopsGearStore()
  const { id, name } = item
  return (
    <GearRow
      testId={`shopping-item-${id}`}
      lead={<CategoryIcon category={item.category} />}
      actions={
        <>
          <Button data-testid={`action-purchased-${id}`} onClick={() => markPurchased(id)}>
            <Check aria-hidden="true" />
            {t("shops.purchased")}
          </Button>
          <Button
            variant="outline"
            data-testid={`action-wantlist-${id}`}
            onClick={() => moveToWishlist(id)}
          >
            {t("shops.to_wishlist")}
          </Button>
          <Button
            variant="ghost"
            size="icon"
            aria-label={`${t("nav.delete")}: ${name}`}
            data-testid={`action-delete-${id}`}
            onClick={() => deleteShoppingItem(id)}
            className="ml-auto text-destructive"
          >
            <Trash2 aria-hidden="true" />
          </Button>
        </>
      }
    >
      <p className="font-medium">{name}</p>
      <p className="text-muted-foreground">
        {t(`shops.category_${item.category}`)} · ×{item.quantity_needed}
      </p>
      <p className="text-muted-foreground">
        €{item.price_min}–{item.price_max}
      </p>
      <ShopLink shopId={item.shop_id} testId={`shopping-shop-${id}`} />
    </GearRow>
  )
}
