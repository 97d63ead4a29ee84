import { create } from "zustand"
import { onUserChange } from "@/core/session"

/** Something the grower is looking at, which the assistant's next answer may refer to. */
export interface ContextHighlight {
  id: string
  source: "device" | "entity" | "tag"
  label: string
  /** A device's id, an entity's type and id with a colon between them, or a tag's slug. */
  value: string
}

interface HighlightsState {
  highlights: ContextHighlight[]
  add: (highlight: ContextHighlight) => void
  remove: (id: string) => void
  clear: () => void
}

const without = (highlights: ContextHighlight[], id: string) =>
  highlights.filter((highlight) => highlight.id !== id)

export const useAiContextHighlightsStore = create<HighlightsState>()((set) => ({
  highlights: [],
  add: (highlight) =>
    set(({ highlights }) => ({ highlights: [...without(highlights, highlight.id), highlight] })),
  remove: (id) => set(({ highlights }) => ({ highlights: without(highlights, id) })),
  clear: () => set({ highlights: [] }),
}))

onUserChange(() => useAiContextHighlightsStore.getState().clear())
