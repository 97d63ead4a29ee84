import { Capacitor } from "@capacitor/core"
import { act, cleanup, renderHook, waitFor } from "@testing-library/react"
import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { useAuthStore } from "@/core/session"
import { useUnfinished } from "./unfinished"

const disk = vi.hoisted(() => new Map<string, object>())

vi.mock("@/core/storage", async (load) => {
  const write = async (changes: typeof disk) => {
    for (const [key, value] of changes) value ? disk.set(key, value) : disk.delete(key)
  }
  const durableTable = () => ({ readAll: async () => new Map(disk), write })
  return { ...(await load<object>()), durableTable }
})

const signIn = () => useAuthStore.setState({ user: { id: "ana", tenant_id: "tent" } })
beforeEach(signIn)
afterEach(cleanup)

const open = (value: object | null) => {
  const goOn = vi.fn()
  return { goOn, ...renderHook((now) => useUnfinished("note", now, goOn), { initialProps: value }) }
}

it("goes on with what the phone has ended, until it is finished", async () => {
  vi.spyOn(Capacitor, "isNativePlatform").mockReturnValue(true)
  const note = { text: "Mites" }
  open(note)
  await waitFor(() => expect(disk.size).toBe(1))

  const next = open(null)
  await waitFor(() => expect(next.goOn).toHaveBeenCalledWith(note))
  next.rerender(note)
  next.rerender(null)
  await waitFor(() => expect(disk.size).toBe(0))
})

it("goes on after a session that ended in the middle", async () => {
  vi.spyOn(Capacitor, "isNativePlatform").mockReturnValue(true)
  const note = { text: "Mites" }
  const { unmount } = open(note)
  await waitFor(() => expect(disk.size).toBe(1))
  act(() => useAuthStore.setState({ user: null }))
  unmount()
  signIn()
  const next = open(null)
  await waitFor(() => expect(next.goOn).toHaveBeenCalledWith(note))
  disk.clear()
})

it("leaves nothing for a browser's other tabs to find", async () => {
  vi.spyOn(Capacitor, "isNativePlatform").mockReturnValue(false)
  open({ text: "Mites" })
  await Promise.resolve()
  expect(disk.size).toBe(0)
})
