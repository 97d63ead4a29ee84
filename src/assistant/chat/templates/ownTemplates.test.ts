import { act, renderHook } from "@testing-library/react"
import { expect, it, vi } from "vitest"
import { useAuthStore } from "@/core/session"
import { kvStorage } from "@/core/storage"
import { readOwnTemplates, useOwnTemplates } from "./ownTemplates"

it("gives the templates once kept for everybody to the first user, and to nobody else", () => {
  const template = { id: "custom-1", title: "Mine", prompt: "How is my tent?" }
  localStorage.setItem("ai-chat-custom-templates", JSON.stringify([template]))
  const signIn = (id: string) => useAuthStore.getState().setAuth({ id, tenant_id: "t" }, "token")
  signIn("first")
  expect(readOwnTemplates()).toEqual([template])
  signIn("second")
  expect(readOwnTemplates()).toEqual([])
  signIn("first")
  expect(readOwnTemplates()).toEqual([template])
})

it("loses no template to a full storage, and says that a new one isn't kept", () => {
  const template = { id: "custom-1", title: "Mine", prompt: "How is my tent?" }
  localStorage.setItem("ai-chat-custom-templates", JSON.stringify([template]))
  useAuthStore.getState().setAuth({ id: "third", tenant_id: "t" }, "token")
  const full = vi.spyOn(kvStorage, "setRaw").mockReturnValue(false)
  const { result } = renderHook(useOwnTemplates)
  act(() => expect(result.current.add("New", "Is it warm?")).toBe(false))
  expect(result.current.templates).toEqual([])
  full.mockRestore()
  expect(readOwnTemplates()).toEqual([template])
})

it("keeps the templates that another tab has added", () => {
  useAuthStore.getState().setAuth({ id: "fourth", tenant_id: "t" }, "token")
  const tabs = ["One", "Two"].map((title) => ({ title, hook: renderHook(useOwnTemplates) }))
  for (const { title, hook } of tabs) act(() => void hook.result.current.add(title, "Is it warm?"))
  expect(readOwnTemplates().map(({ title }) => title)).toEqual(["One", "Two"])
})
