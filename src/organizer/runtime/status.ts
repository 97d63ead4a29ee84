import { create } from "zustand"
import type { OrganizerScope } from "@/organizer/scope"

export type OrganizerStatus =
  | { kind: "closed" }
  | { kind: "unavailable" }
  | { kind: "no-identity" }
  | { kind: "open"; scope: OrganizerScope }
  | { kind: "blocked"; reason: "schema-too-new" | "error" }

interface OrganizerStatusStore {
  status: OrganizerStatus
  set: (status: OrganizerStatus) => void
}

export const useOrganizerStatusStore = create<OrganizerStatusStore>((set) => ({
  status: { kind: "closed" },
  set: (status) => set({ status }),
}))

/** Rises whenever the organizer's data may have changed. */
export const useOrganizerVersionStore = create<{ version: number; bump: () => void }>((set) => ({
  version: 0,
  bump: () => set(({ version }) => ({ version: version + 1 })),
}))

export const bumpOrganizerVersion = () => useOrganizerVersionStore.getState().bump()
