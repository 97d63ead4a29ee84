import { expect, it } from "vitest"
import { useAuthStore } from "@/core/session"
import { createDeviceStoreCache } from "./deviceStoreCache"

it("keeps one store for each device, and none of them for the next user", () => {
  const storeOf = createDeviceStoreCache((id) => ({ id }))
  const signIn = (id: string) => useAuthStore.setState({ user: { id, tenant_id: "t" } })
  signIn("ana")
  const first = storeOf("d1")
  expect(storeOf("d1")).toBe(first)
  expect(storeOf("d2")).not.toBe(first)
  signIn("bruno")
  expect(storeOf("d1")).not.toBe(first)
  expect(() => storeOf("")).toThrow("A device ID is required for a Velkor form")
})
