import { beforeEach, expect, it } from "vitest"
import { useAuthStore } from "@/core/session"
import { useAiDraftOfferStore } from "./draftOfferStore"
import { useAiDrawerStore } from "./drawerStore"
import { type ContextHighlight, useAiContextHighlightsStore } from "./highlightsStore"
import { buildUserContext } from "./model/userContext"

const highlight = (source: ContextHighlight["source"], value: string): ContextHighlight => ({
  id: `${source}:${value}`,
  source,
  value,
  label: `The ${value}`,
})

beforeEach(() => useAuthStore.getState().setAuth({ id: "u", tenant_id: "t" }, "token"))

it("tells where the grower stands, and nothing when there is nothing to tell", () => {
  expect(buildUserContext(null, [], "/")).toBeNull()
  expect(buildUserContext(null, [], "/history")).toEqual({
    current_window: "/history",
    relevant_tags: [],
    highlights: [],
  })
  const highlights = [
    highlight("tag", "b"),
    highlight("tag", "a"),
    highlight("device", "d1"),
    highlight("entity", "task:1:2"),
  ]
  const drawer = { tabId: "organizer", highlights: ["a"] }
  expect(buildUserContext(drawer, highlights, "/")).toEqual({
    current_tab: "organizer",
    selected_device_id: "d1",
    focused_entity_type: "task",
    focused_entity_id: "1:2",
    focused_entity_name: "The task:1:2",
    relevant_tags: ["a", "b"],
    highlights,
  })
  for (const value of [":1", "task", "task:"]) {
    expect(buildUserContext(null, [highlight("entity", value)])).not.toHaveProperty(
      "focused_entity_type",
    )
  }
})

it("opens with a context, keeps it while closing, and drops it at the next opening", () => {
  const drawer = () => useAiDrawerStore.getState()
  drawer().toggle({ tabId: "rooms" })
  drawer().toggle({ tabId: "devices" })
  expect(drawer()).toMatchObject({ isOpen: false, context: { tabId: "rooms" } })
  drawer().open()
  expect(drawer()).toMatchObject({ isOpen: true, context: null })
})

it("forgets what one grower has looked at before the next one comes", () => {
  useAiDrawerStore.getState().open({ tabId: "rooms" })
  useAiDraftOfferStore.getState().offer("My secret note")
  useAiContextHighlightsStore.getState().add(highlight("device", "d1"))
  useAuthStore.getState().setToken("renewed")
  expect(useAiDraftOfferStore.getState().draft).toBe("My secret note")
  useAuthStore.getState().logout()
  expect(useAiDrawerStore.getState()).toMatchObject({ isOpen: false, context: null })
  expect(useAiDraftOfferStore.getState().draft).toBeNull()
  expect(useAiContextHighlightsStore.getState().highlights).toEqual([])
})
