import { create } from "zustand"
import { otherWindows } from "@/core/platform"

/** Rises whenever the organizer's data may have changed. */
export const useOrganizerVersionStore = create<{ version: number; bump: () => void }>((set) => ({
  version: 0,
  bump: () => set(({ version }) => ({ version: version + 1 })),
}))

const changes = otherWindows<null>("caldrimo-organizer-changed")

/** Reads again what another window may have written. */
export const rereadOrganizer = () => useOrganizerVersionStore.getState().bump()

/** Also in the app's other windows: they show the same organizer. */
export function bumpOrganizerVersion(): void {
  rereadOrganizer()
  changes.tell(null)
}

export const onOrganizerChangedElsewhere = changes.onTold
