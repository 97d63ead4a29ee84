import { create } from "zustand"

export type OrganizerStatus =
  | { kind: "closed" }
  | { kind: "unavailable" }
  | { kind: "no-identity" }
  | { kind: "open" }
  | { kind: "blocked" }

/** The state of the organizer's database, which this version never opens. */
export const useOrganizerStatusStore = create<{ status: OrganizerStatus }>(() => ({
  status: { kind: "closed" },
}))
