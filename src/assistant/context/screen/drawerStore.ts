import { create } from "zustand"
import { createJSONStorage, persist } from "zustand/middleware"
import { onUserChange } from "@/core/session"
import { stateStorage } from "@/core/storage"

/** Where the grower stood when the assistant was opened. */
export interface AiDrawerContext {
  tabId: string
  subTabId?: string
  selectedDeviceId?: string
  /** Tag slugs. */
  highlights?: string[]
  /** Tells developers who opened the drawer; it is never sent. */
  hint?: string
}

interface AiDrawerState {
  isOpen: boolean
  widthDesktop: number
  widthMobile: number
  context: AiDrawerContext | null
  open(context?: AiDrawerContext): void
  close(): void
  toggle(context?: AiDrawerContext): void
  setWidthDesktop(width: number): void
  setWidthMobile(width: number): void
  resetWidth(kind: "desktop" | "mobile"): void
}

const WIDTH_WITHOUT_WINDOW = 480
const partOfWindow = (part: number) =>
  typeof window === "undefined" ? WIDTH_WITHOUT_WINDOW : Math.round(window.innerWidth * part)
const defaultDesktopWidth = () => partOfWindow(1 / 3)
const defaultMobileWidth = () => partOfWindow(3 / 4)

export const useAiDrawerStore = create<AiDrawerState>()(
  persist(
    (set) => ({
      isOpen: false,
      widthDesktop: defaultDesktopWidth(),
      widthMobile: defaultMobileWidth(),
      context: null,
      open: (context) => set({ isOpen: true, context: context ?? null }),
      close: () => set({ isOpen: false }),
      toggle: (context) =>
        set(({ isOpen }) =>
          isOpen ? { isOpen: false } : { isOpen: true, context: context ?? null },
        ),
      setWidthDesktop: (widthDesktop) => set({ widthDesktop }),
      setWidthMobile: (widthMobile) => set({ widthMobile }),
      resetWidth: (kind) =>
        set(
          kind === "desktop"
            ? { widthDesktop: defaultDesktopWidth() }
            : { widthMobile: defaultMobileWidth() },
        ),
    }),
    {
      name: "caldrimo-ai-drawer",
      version: 0,
      storage: createJSONStorage(() => stateStorage),
      partialize: ({ widthDesktop, widthMobile }) => ({ widthDesktop, widthMobile }),
    },
  ),
)

onUserChange(() => useAiDrawerStore.setState({ isOpen: false, context: null }))
