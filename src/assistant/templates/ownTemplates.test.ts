import { expect, it } from "vitest"
import { useAuthStore } from "@/core/session"
import { readOwnTemplates } from "./ownTemplates"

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
