/**
 * Holds the three gear lists and the pure functions that move an entry between them. A wish can
 * become a shopping item and go back, and a shopping item can become equipment, keeping its id
 * throughout. The functions copy the lists they change and leave their input alone, so callers can
 * compare or restore earlier lists.
 */
export type GearCategory = "controller" | "light" | "sensor" | "ventilation" | "tool"

export interface EquipmentItem {
  id: string
  name: string
  category: GearCategory
  status: "active" | "maintenance" | "retired"
  quantity: number
  location: string
  /** A shop of the catalogue, or empty. */
  purchased_from_shop_id: string
}

export interface WishlistItem {
  id: string
  name: string
  category: GearCategory
  priority: "high" | "medium" | "low"
  /** Euros, like every price. */
  price_min: number
  price_max: number
}

export interface ShoppingItem {
  id: string
  name: string
  category: GearCategory
  quantity_needed: number
  price_min: number
  price_max: number
  /** A shop of the catalogue, or empty. */
  shop_id: string
}

export interface GearLists {
  equipment: EquipmentItem[]
  wishlist: WishlistItem[]
  shoppingList: ShoppingItem[]
}

const without = <Item extends { id: string }>(items: Item[], id: string) =>
  items.filter((item) => item.id !== id)

export function moveToShopping(lists: GearLists, id: string): GearLists {
  const wish = lists.wishlist.find((item) => item.id === id)
  // An unknown id gives back the very same object, so a repeated press changes nothing and adds no
  // duplicate.
  if (!wish) return lists
  // Wishes have a priority and shopping items do not, so it is dropped here and cannot be
  // recovered on the way back.
  const { priority: _, ...kept } = wish
  return {
    ...lists,
    wishlist: without(lists.wishlist, id),
    shoppingList: [...lists.shoppingList, { ...kept, quantity_needed: 1, shop_id: "" }],
  }
}

export function moveToWishlist(lists: GearLists, id: string): GearLists {
  const item = lists.shoppingList.find((one) => one.id === id)
  if (!item) return lists
  const { quantity_needed: _, shop_id: __, ...kept } = item
  return {
    ...lists,
    shoppingList: without(lists.shoppingList, id),
    wishlist: [...lists.wishlist, { ...kept, priority: "medium" }],
  }
}

export function markPurchased(lists: GearLists, id: string): GearLists {
  const item = lists.shoppingList.find((one) => one.id === id)
  if (!item) return lists
  // The price range is left behind, as equipment has no price.
  const { name, category, quantity_needed, shop_id } = item
  const bought: EquipmentItem = {
    id,
    name,
    category,
    status: "active",
    quantity: quantity_needed,
    location: "",
    purchased_from_shop_id: shop_id,
  }
  return {
    ...lists,
    shoppingList: without(lists.shoppingList, id),
    equipment: [...lists.equipment, bought],
  }
}

export function deleteShoppingItem(lists: GearLists, id: string): GearLists {
  return { ...lists, shoppingList: without(lists.shoppingList, id) }
}
