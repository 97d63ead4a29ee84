/*
 * Holds the state of the shops panel: the gear lists, the chosen view and filter, what is
 * collapsed and which profile is open. List changes are handed to the pure functions of the gear
 * model, whose result is merged into the store. The state lives in memory, starts from the sample
 * lists and returns to them when the user changes.
 */
import { create } from "zustand"
import { onUserChange } from "@/core/session"
import {
  deleteShoppingItem,
  type GearLists,
  markPurchased,
  moveToShopping,
  moveToWishlist,
} from "./model/gear"
import { SAMPLE_GEAR } from "./model/sampleGear"
import type { ShopFilter } from "./model/shops"
import type { ShopsView } from "./model/views"

interface ShopsGearStore extends GearLists {
  activeView: ShopsView
  shopFilter: ShopFilter
  mapCollapsed: boolean
  mapUndocked: boolean
  equipmentCollapsed: boolean
  selectedShopId: string | null
  /** The view that the profile's back button names. */
  profileOpenedFrom: ShopsView | null
  setActiveView(view: ShopsView): void
  setShopFilter(filter: ShopFilter): void
  toggleMapCollapsed(): void
  toggleEquipmentCollapsed(): void
  openProfile(shopId: string): void
  closeProfile(): void
  moveToShopping(wishlistItemId: string): void
  markPurchased(shoppingItemId: string): void
  moveToWishlist(shoppingItemId: string): void
  deleteShoppingItem(shoppingItemId: string): void
}

/**
 * The two fields are cleared together, so that no return view outlives its profile.
 */
const NO_PROFILE = { selectedShopId: null, profileOpenedFrom: null }

export const useShopsGearStore = create<ShopsGearStore>((set) => ({
  ...SAMPLE_GEAR,
  ...NO_PROFILE,
  activeView: "shops",
  shopFilter: "all",
  mapCollapsed: false,
  mapUndocked: false,
  equipmentCollapsed: false,
  // The profile covers the views: a chosen one must not stay behind it.
  setActiveView: (activeView) => set({ activeView, ...NO_PROFILE }),
  setShopFilter: (shopFilter) => set({ shopFilter }),
  toggleMapCollapsed: () => set(({ mapCollapsed }) => ({ mapCollapsed: !mapCollapsed })),
  toggleEquipmentCollapsed: () =>
    set(({ equipmentCollapsed }) => ({ equipmentCollapsed: !equipmentCollapsed })),
  // Remembers the view active at this moment, for the label of the back button.
  openProfile: (selectedShopId) =>
    set(({ activeView }) => ({ selectedShopId, profileOpenedFrom: activeView })),
  closeProfile: () => set(NO_PROFILE),
  // The call reaches the imported function, not this action of the same name. It receives the
  // whole state and returns it unchanged for an unknown id, in which case subscribers are not
  // notified.
  moveToShopping: (id) => set((lists) => moveToShopping(lists, id)),
  markPurchased: (id) => set((lists) => markPurchased(lists, id)),
  moveToWishlist: (id) => set((lists) => moveToWishlist(lists, id)),
  deleteShoppingItem: (id) => set((lists) => deleteShoppingItem(lists, id)),
}))

// Replaces the state instead of merging. The actions survive because they are part of the initial
// state.
onUserChange(() => useShopsGearStore.setState(useShopsGearStore.getInitialState(), true))
