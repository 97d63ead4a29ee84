/*
 * Checks the pure shop and gear functions against the sample lists and the built-in catalogue. The
 * expected ids and counts come from that data, so editing a sample entry or a shop can break these
 * tests without any change in logic.
 */
import { expect, it } from "vitest"
import { BUILTIN_SHOPS } from "./builtinShops"
import { deleteShoppingItem, markPurchased, moveToShopping, moveToWishlist } from "./gear"
import { shopMarkers } from "./markers"
import { panelWidth } from "./panelWidth"
import { SAMPLE_GEAR } from "./sampleGear"
import { filterShops } from "./shops"

it("carries a wish over the shopping list into the gear, and back", () => {
  const toBuy = moveToShopping(SAMPLE_GEAR, "wish-co2")
  expect(toBuy.wishlist.some(({ id }) => id === "wish-co2")).toBe(false)
  expect(markPurchased(toBuy, "wish-co2").equipment.at(-1)).toMatchObject({
    name: "CO₂ sensor",
    status: "active",
    quantity: 1,
  })
  // The wish list goes from three entries to two and back to three.
  expect(moveToWishlist(toBuy, "wish-co2").wishlist).toHaveLength(SAMPLE_GEAR.wishlist.length)
  // A second press on a row that is on its way out.
  expect(markPurchased(SAMPLE_GEAR, "wish-co2")).toEqual(SAMPLE_GEAR)
})

it("marks only the shops that belong to the view", () => {
  // Each case overrides just the fields it is about; the sample lists and neutral defaults fill in
  // the rest.
  const ids = (shown: Partial<Parameters<typeof shopMarkers>[1]>) =>
    shopMarkers(BUILTIN_SHOPS, {
      ...SAMPLE_GEAR,
      view: "shops",
      filter: "all",
      search: "",
      ...shown,
    }).map(({ shop }) => shop.id)

  expect(ids({ filter: "top_rated" })).toEqual(["lumenhof", "moosgarten", "bottega-radice"])
  expect(ids({ search: "AER" })).toEqual(["aerwerk"])
  expect(ids({ view: "gear" })).toEqual(["lumenhof", "aerwerk"])
  expect(ids({ view: "wishlist" })).toEqual([])
  expect(ids({ view: "compra" })).toEqual(["moosgarten"])
  // The timer that remains on the list names no shop, so no marker is left.
  expect(ids({ view: "compra", ...deleteShoppingItem(SAMPLE_GEAR, "buy-probe") })).toEqual([])
  expect(filterShops(BUILTIN_SHOPS, "open")).toHaveLength(3)
})

// Moving left by 500 asks for 780 + 500 = 1280 and is cut to 900; moving right by 500 asks for 280
// and is raised to 390.
it.each([
  [-500, 900],
  [-50, 830],
  [500, 390],
])("dragged by %i px the panel is %i px wide", (by, width) => {
  expect(panelWidth({ x: 600, width: 780 }, 600 + by)).toBe(width)
})
