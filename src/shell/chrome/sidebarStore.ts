import { create } from "zustand"
import { createJSONStorage, persist } from "zustand/middleware"
import { isNativeRuntime } from "@/core/platform"
import { stateStorage } from "@/core/storage"

type SidebarState = {
  expanded: boolean
  expandedSections: Record<string, boolean>
  toggle(): void
  toggleSection(entryId: string): void
}

// The phone's drawer always shows the sidebar expanded; a stored value would only confuse it.
const startsExpanded = !isNativeRuntime()

export const useSidebarStore = create<SidebarState>()(
  persist(
    (set) => ({
      expanded: startsExpanded,
      expandedSections: {},
      toggle: () => set(({ expanded }) => ({ expanded: !expanded })),
      toggleSection: (entryId) =>
        set(({ expandedSections }) => ({
          expandedSections: { ...expandedSections, [entryId]: !expandedSections[entryId] },
        })),
    }),
    {
      name: "caldrimo-sidebar-storage",
      version: 0,
      storage: createJSONStorage(() => stateStorage),
      partialize: ({ expanded, expandedSections }) => ({ expanded, expandedSections }),
      merge: (stored, initial) => {
        const merged = { ...initial, ...(stored as Partial<SidebarState>) }
        return startsExpanded ? merged : { ...merged, expanded: false }
      },
    },
  ),
)
