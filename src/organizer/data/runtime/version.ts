import { create } from "zustand"
import { otherWindows } from "@/core/platform"

/** Rises whenever the organizer's data may have changed. */
export const useOrganizerVersionStore = create<{ version: number; bump: () => void }>((set) => ({
  version: 0,
  bump: () => set(({ version }) => ({ version: version + 1 })),
}))

/** Gives what shows the answer. */
type OrganizerReader = () => Promise<() => void>

const readers = new Set<OrganizerReader>()

/** Until the returned function is called, `read` is asked to read again after each change. */
export function onOrganizerReread(read: OrganizerReader): () => void {
  readers.add(read)
  return () => readers.delete(read)
}

const changes = otherWindows<null>("caldrimo-organizer-changed")

/** Reads again what another window may have written. All of it is shown in one step, then it is done. */
export async function rereadOrganizer(): Promise<void> {
  useOrganizerVersionStore.getState().bump()
  const answers = await Promise.all(Array.from(readers, (read) => read()))
  for (const show of answers) show()
}

/** What is written is written, even if a list is never read again. */
const MOST_READING_MS = 5000

/** Also in the app's other windows: they show the same organizer. */
export async function bumpOrganizerVersion(): Promise<void> {
  const givingUp = new Promise((resolve) => setTimeout(resolve, MOST_READING_MS))
  await Promise.race([rereadOrganizer(), givingUp])
  // Told before, they would take the database in turn with this one, and each of its reads would wait.
  changes.tell(null)
}

export const onOrganizerChangedElsewhere = changes.onTold
