import { create } from "zustand"

export type AreasStatus =
  | { kind: "closed" }
  | { kind: "open" }
  | { kind: "no-identity" }
  | {
      kind: "unavailable"
      reasonKey: "areas.unavailable_electron" | "areas.unavailable_no_plugin"
    }
  | { kind: "blocked"; reason: "schema-too-new" | "error"; detail: string }

interface AreasStatusStore {
  status: AreasStatus
  set: (status: AreasStatus) => void
}

export const useAreasStatusStore = create<AreasStatusStore>((set) => ({
  status: { kind: "closed" },
  set: (status) => set({ status }),
}))
