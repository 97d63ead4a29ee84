/**
 * Describes a shop of the catalogue with its offers and products, and narrows a list of shops by
 * one chosen filter. The filter keeps the order of its input and returns a new array.
 */
export interface ShopOffer {
  id: string
  title: string
  description: string
  code: string
}

export interface ShopProduct {
  id: string
  name: string
  /** Euros. */
  price: number
  stock_status: "in_stock" | "low" | "out_of_stock"
  stock_qty: number
}

export interface ShopRecord {
  id: string
  name: string
  lat: number
  lng: number
  is_open: boolean
  is_promoted: boolean
  offers_count: number
  rating: number
  avatar_initials: string
  avatar_bg: string
  avatar_color: string
  address: string
  /** From the middle of the map as it opens: nobody is asked where they are. */
  distance_km: number
  hours: string
  phone: string
  website: string
  offers: ShopOffer[]
  products: ShopProduct[]
}

/**
 * The tuple serves at run time as well, and the type below follows it.
 */
export const SHOP_FILTERS = ["all", "open", "offers", "top_rated"] as const
export type ShopFilter = (typeof SHOP_FILTERS)[number]

export function filterShops(shops: readonly ShopRecord[], filter: ShopFilter): ShopRecord[] {
  return shops.filter((shop) => {
    if (filter === "open") return shop.is_open
    // Goes by the stored count, not by the length of `offers`, so the two must agree in the data.
    if (filter === "offers") return shop.offers_count > 0
    // A rating of exactly 4.5 still counts.
    if (filter === "top_rated") return shop.rating >= 4.5
    return true
  })
}
