import { create } from "zustand"
import { otherWindows } from "@/core/platform"

/** Rises whenever the organizer's data may have changed. */
export const useOrganizerVersionStore = create<{ version: number; bump: () => void }>((set) => ({
  version: 0,
  bump: () => set(({ version }) => ({ version: version + 1 })),
}))

const changes = otherWindows<null>("caldrimo-organizer-changed")

/** Also in the app's other windows: they show the same organizer. */
export function bumpOrganizerVersion(): void {
  useOrganizerVersionStore.getState().bump()
  changes.tell(null)
}

/** Reads again what another window may have written. */
export const rereadOrganizer = () => useOrganizerVersionStore.getState().bump()

export const onOrganizerChangedElsewhere = (listener: () => void) => changes.onTold(listener)
