/*
 * Checks that the gear store starts afresh for a different user but survives an update of the same
 * one.
 */
import { expect, it } from "vitest"
import { useAuthStore } from "@/core/session"
import { useShopsGearStore } from "./shopsStore"

it("shows the next user of a tablet nothing of what the one before wished for", () => {
  const { setAuth } = useAuthStore.getState()
  setAuth({ id: "ana", tenant_id: "t" }, "token")
  // Taken before the move; this array stays unchanged, because moves build new lists, and so can
  // serve as the expected value.
  const { wishlist, moveToShopping, openProfile } = useShopsGearStore.getState()
  moveToShopping("wish-co2")
  openProfile("lumenhof")
  setAuth({ id: "ana", tenant_id: "t", name: "Ana" }, "token")
  expect(useShopsGearStore.getState().wishlist).toHaveLength(wishlist.length - 1)
  setAuth({ id: "ben", tenant_id: "t" }, "token")
  expect(useShopsGearStore.getState()).toMatchObject({ wishlist, selectedShopId: null })
})
