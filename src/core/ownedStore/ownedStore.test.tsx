import { act, renderHook } from "@testing-library/react"
import { beforeEach, expect, it, vi } from "vitest"
import { type AuthUser, useAuthStore } from "@/core/session"
import { SchemaTooNewError } from "@/core/sqlite"
import { createOwnedStore, StoreOwnerError } from "."

const signIn = (id: string) =>
  useAuthStore.getState().setAuth({ id, tenant_id: "greenhouse" } as AuthUser, "token")

beforeEach(() => {
  vi.spyOn(console, "warn").mockImplementation(() => undefined)
  useAuthStore.getState().clearLocalSession()
})

function notes(open = async (owner: { user: string }) => `notes of ${owner.user}`) {
  const deps = {
    name: "notes",
    available: () => true,
    owner: () => {
      const { user } = useAuthStore.getState()
      return user && { user: user.id }
    },
    open: vi.fn(open),
    close: vi.fn(async () => {}),
    onLeave: vi.fn(),
  }
  return { deps, owned: createOwnedStore(deps) }
}

it("follows the session, and a failing close doesn't keep the next user out", async () => {
  const { deps, owned } = notes()
  deps.close.mockRejectedValue(new Error("busy"))
  signIn("ana")
  await owned.open()
  await owned.open()
  const { result } = renderHook(() => owned.useStore())
  await vi.waitFor(() => expect(result.current).toBe("notes of ana"))
  const stop = owned.follow()

  act(() => signIn("ben"))
  expect(result.current).toBeNull()
  await vi.waitFor(() => expect(result.current).toBe("notes of ben"))
  expect(deps.open).toHaveBeenCalledTimes(2)
  expect(deps.onLeave).toHaveBeenCalledWith({ user: "ana" })

  act(() => useAuthStore.getState().clearLocalSession())
  expect(await owned.current()).toBeNull()
  expect(owned.status.getState().status).toEqual({ kind: "closed" })
  stop()
})

it("refuses an answer that would reach the next user", async () => {
  const { owned } = notes()
  await expect(owned.use(async () => 1)).rejects.toBeInstanceOf(StoreOwnerError)
  signIn("ana")
  await owned.open()
  expect(await owned.use(async (store) => store)).toBe("notes of ana")
  const late = owned.use(async (store) => {
    signIn("ben")
    return store
  })
  await expect(late).rejects.toBeInstanceOf(StoreOwnerError)
  expect(await owned.current()).toBeNull()
})

it("shows nobody the store of who left while it opened", async () => {
  const { deps, owned } = notes(async ({ user }) => {
    if (user === "ana") signIn("ben")
    return `notes of ${user}`
  })
  signIn("ana")
  await owned.open()
  expect(owned.status.getState().status).toEqual({ kind: "open", owner: { user: "ben" } })
  expect(await owned.current()).toBe("notes of ben")
  expect(deps.close).toHaveBeenCalledTimes(1)
})

it.each([
  [new SchemaTooNewError(3, 2), "schema-too-new"],
  [new Error("no disk"), "error"],
])("tells why it can't open, and tries again: %s", async (error, reason) => {
  const { deps, owned } = notes()
  deps.open.mockRejectedValueOnce(error)
  signIn("ana")
  await owned.open()
  expect(owned.status.getState().status).toEqual({ kind: "blocked", reason, error })
  await owned.open()
  expect(await owned.current()).toBe("notes of ana")
})
