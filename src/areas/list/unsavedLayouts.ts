import { kvStorage } from "@/core/storage"
import type { PendingRoomLayout } from "./model/pendingLayout"
import { readUnsavedLayouts } from "./model/storedLayouts"

/**
 * A page that is closed or reloaded ends before its last write reaches the database. What is
 * unsaved then stays in the storage that writes at once, until the next start saves it.
 */
export function createUnsavedLayouts(owner: string) {
  const key = `caldrimo-unsaved-plans:${owner}`
  const left = readUnsavedLayouts(kvStorage.get(key))
  const byArea = new Map(left.map((pending) => [pending.roomId, pending]))

  function keep(): void {
    if (byArea.size > 0) kvStorage.set(key, [...byArea.values()])
    else kvStorage.remove(key)
  }

  return {
    left,
    keep,
    add(pending: PendingRoomLayout): void {
      byArea.set(pending.roomId, { ...pending, editedAt: new Date().toISOString() })
    },
    settle({ roomId, layout }: PendingRoomLayout): void {
      if (byArea.get(roomId)?.layout !== layout) return
      byArea.delete(roomId)
      keep()
    },
  }
}
