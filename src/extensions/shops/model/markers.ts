/*
 * Decides which shops get a marker on the map, and in which colour, from the active view, the shop
 * filter, the gear lists and the search text. The view picks the candidates first; the search then
 * narrows them in whichever view is active.
 */
import type { EquipmentItem, ShoppingItem } from "./gear"
import { filterShops, type ShopFilter, type ShopRecord } from "./shops"
import type { ShopsView } from "./views"

export interface ShopMarker {
  shop: ShopRecord
  colour: string
}

const OPEN = "#10b981"
const CLOSED = "#9ca3af"
const PROMOTED = "#f59e0b"

/**
 * Shared with the shop cards, so that a card's dot and an unpromoted marker agree.
 */
export const openColour = (shop: ShopRecord) => (shop.is_open ? OPEN : CLOSED)

interface Shown {
  view: ShopsView
  filter: ShopFilter
  equipment: readonly EquipmentItem[]
  shoppingList: readonly ShoppingItem[]
  /** Part of a shop's name. */
  search: string
}

export function shopMarkers(shops: readonly ShopRecord[], shown: Shown): ShopMarker[] {
  // Both sides are lowercased, so " AER " finds a shop called "Aerwerk".
  const wanted = shown.search.trim().toLowerCase()
  return markersOf(shops, shown).filter(({ shop }) => shop.name.toLowerCase().includes(wanted))
}

function markersOf(shops: readonly ShopRecord[], shown: Shown): ShopMarker[] {
  if (shown.view === "wishlist") return []
  if (shown.view === "shops") {
    return filterShops(shops, shown.filter).map((shop) => ({
      shop,
      colour: shop.is_promoted ? PROMOTED : openColour(shop),
    }))
  }
  // Entries without a shop match nothing in the catalogue, and a shop named by several entries
  // still gets one marker.
  const named = new Set(
    shown.view === "gear"
      ? shown.equipment.map((item) => item.purchased_from_shop_id)
      : shown.shoppingList.map((item) => item.shop_id),
  )
  return shops.filter(({ id }) => named.has(id)).map((shop) => ({ shop, colour: OPEN }))
}
