import { kvStorage } from "@/core/storage"
import type { PendingRoomLayout } from "./model/pendingLayout"
import { readUnsavedLayouts } from "./model/storedLayouts"

/**
 * A page that is closed or reloaded ends before its last write reaches the database. What is
 * unsaved then stays in the storage that writes at once, until the next start saves it.
 */
export function createUnsavedLayouts(owner: string) {
  const key = `caldrimo-unsaved-plans:${owner}`
  const stored = () => readUnsavedLayouts(kvStorage.get(key))
  // Two tabs may have left the same area: the map keeps its latest edit.
  const found = stored().sort((a, b) => a.editedAt.localeCompare(b.editedAt))
  const byArea = new Map(found.map((pending) => [pending.roomId, pending]))
  let ownTimes = found.map(({ editedAt }) => editedAt)

  function keep(): void {
    // Another tab may have left its own there since.
    const ofOthers = stored().filter(({ editedAt }) => !ownTimes.includes(editedAt))
    const own = [...byArea.values()]
    ownTimes = own.map(({ editedAt }) => editedAt)
    const all = [...ofOthers, ...own]
    if (all.length > 0) kvStorage.set(key, all)
    else kvStorage.remove(key)
  }

  return {
    left: [...byArea.values()],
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
