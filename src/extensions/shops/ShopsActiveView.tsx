import { useState } from "react"
import { shopNamed } from "./model/builtinShops"
import { type OwnShopNotes, ShopProfile } from "./profile/ShopProfile"
import { useShopsGearStore } from "./shopsStore"
import { GearView } from "./views/GearView"
import { ShoppingListView } from "./views/ShoppingListView"
import { ShopsListView } from "./views/ShopsListView"
import { WishlistView } from "./views/WishlistView"

const VIEWS = {
  shops: ShopsListView,
  gear: GearView,
  wishlist: WishlistView,
  compra: ShoppingListView,
}

/** The chosen view, or the profile of a shop over it. */
export function ShopsActiveView() {
  const { activeView, selectedShopId } = useShopsGearStore()
  const shop = shopNamed(selectedShopId)
  /** Gone when the screen is left. */
  const [notes, setNotes] = useState<Record<string, OwnShopNotes>>({})
  const View = VIEWS[activeView]
  return (
    <div className="relative min-h-0 flex-1">
      <div inert={shop !== undefined} className="h-full overflow-y-auto p-4">
        <View />
      </div>
      {shop && (
        <ShopProfile
          key={shop.id}
          shop={shop}
          own={notes[shop.id] ?? { rating: 0, note: "" }}
          onChange={(own) => setNotes((all) => ({ ...all, [shop.id]: own }))}
        />
      )}
    </div>
  )
}
