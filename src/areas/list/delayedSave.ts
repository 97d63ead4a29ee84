import type { PendingRoomLayout } from "./model/pendingLayout"

const LAYOUT_AUTOSAVE_DELAY_MS = 500

/** Saves the last layout of a burst; a layout of another area doesn't wait for its turn. */
export function createDelayedSave(save: (pending: PendingRoomLayout) => void) {
  let waiting: PendingRoomLayout | null = null
  let timer: ReturnType<typeof setTimeout> | undefined

  function saveWaiting(): void {
    clearTimeout(timer)
    const due = waiting
    waiting = null
    if (due) save(due)
  }

  return {
    add(pending: PendingRoomLayout): void {
      if (waiting && waiting.roomId !== pending.roomId) saveWaiting()
      clearTimeout(timer)
      waiting = pending
      timer = setTimeout(saveWaiting, LAYOUT_AUTOSAVE_DELAY_MS)
    },
    saveWaiting,
  }
}
