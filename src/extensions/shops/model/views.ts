/**
 * Lists the view names once and derives their type from them.
 */
export const SHOPS_VIEWS = ["shops", "gear", "wishlist", "compra"] as const
export type ShopsView = (typeof SHOPS_VIEWS)[number]
