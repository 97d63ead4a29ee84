/*
 * Shows the view picked in the store and, when a shop is selected there, lays its profile on top.
 * The view underneath stays mounted but inert, so it is still there when the profile closes.
 * Ratings and notes belong to the caller, which gets a new record with one entry replaced at each
 * change.
 */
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

/** The grower's own rating and note of each shop, by its id. */
export type NotesOfShops = Record<string, OwnShopNotes>

type ShopsActiveViewProps = { notes: NotesOfShops; onNotes: (notes: NotesOfShops) => void }

/** The chosen view, or the profile of a shop over it. */
export function ShopsActiveView({ notes, onNotes }: ShopsActiveViewProps) {
  const { activeView, selectedShopId } = useShopsGearStore()
  const shop = shopNamed(selectedShopId)
  // JSX needs a capitalised name to treat this as a component.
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
          onChange={(own) => onNotes({ ...notes, [shop.id]: own })}
        />
      )}
    </div>
  )
}
