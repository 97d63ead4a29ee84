import { create } from "zustand"

/** Rises whenever the organizer's data may have changed. */
export const useOrganizerVersionStore = create<{ version: number; bump: () => void }>((set) => ({
  version: 0,
  bump: () => set(({ version }) => ({ version: version + 1 })),
}))

export const bumpOrganizerVersion = () => useOrganizerVersionStore.getState().bump()
