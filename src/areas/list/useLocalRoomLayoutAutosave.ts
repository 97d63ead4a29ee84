import { useEffect, useRef, useState } from "react"
import { logger } from "@/core/log"
import { useAuthStore } from "@/core/session"
import type { RoomScene } from "@/places/database"
import { type RoomLayout, toStoredLayout } from "@/places/layout"
import {
  AREAS_REPOSITORIES_UNAVAILABLE,
  type AreasSource,
  getAreasRepositories,
  useAreasStatusStore,
  writeBeforeAreasClose,
} from "@/places/runtime"
import { createDelayedSave } from "./delayedSave"
import type { PendingRoomLayout } from "./model/pendingLayout"
import type { UnsavedLayout } from "./model/storedLayouts"
import { createUnsavedLayouts } from "./unsavedLayouts"

const OPEN_DATABASE: AreasSource = { getRepos: getAreasRepositories }

export function useLocalRoomLayoutAutosave(
  roomId: string | null,
  layout: RoomLayout | null,
  source: AreasSource = OPEN_DATABASE,
  scene: RoomScene | null = null,
) {
  const [isSaving, setIsSaving] = useState(false)
  const [error, setError] = useState<Error | null>(null)
  const [guardados, setGuardados] = useState(0)
  const [saneados, setSaneados] = useState(0)

  const [unsaved] = useState(() => createUnsavedLayouts(useAuthStore.getState().user?.id ?? ""))
  const isOpen = useAreasStatusStore(({ status }) => status.kind === "open")

  const save = async (pending: PendingRoomLayout) => {
    setIsSaving(true)
    try {
      const { dropped } = await savePending(source, pending)
      unsaved.settle(pending)
      if (dropped) setSaneados((count) => count + 1)
      setError(null)
      setGuardados((count) => count + 1)
    } catch (failure) {
      setError(failure instanceof Error ? failure : new Error(String(failure)))
    } finally {
      setIsSaving(false)
    }
  }
  const latestSave = useRef(save)
  useEffect(() => {
    latestSave.current = save
  })
  const [delayed] = useState(() => createDelayedSave((pending) => latestSave.current(pending)))

  useEffect(() => {
    if (!roomId || !layout) return
    const pending = { roomId, layout, ...(scene && { scene }) }
    unsaved.add(pending)
    delayed.add(pending)
  }, [delayed, unsaved, roomId, layout, scene])

  useEffect(() => {
    if (!isOpen) return
    for (const left of unsaved.left.splice(0)) {
      isOvertaken(source, left).then(
        (overtaken) => (overtaken ? unsaved.settle(left) : latestSave.current(left)),
        setError,
      )
    }
  }, [isOpen, unsaved, source])

  useEffect(() => {
    // The phone may end an app in the background without another word.
    const saveWhenHidden = () => {
      if (!document.hidden) return
      unsaved.keep()
      delayed.saveWaiting()
    }
    document.addEventListener("visibilitychange", saveWhenHidden)
    window.addEventListener("pagehide", unsaved.keep)
    const stopWriting = writeBeforeAreasClose(delayed.saveWaiting)
    return () => {
      stopWriting()
      document.removeEventListener("visibilitychange", saveWhenHidden)
      window.removeEventListener("pagehide", unsaved.keep)
      unsaved.keep()
      delayed.saveWaiting()
    }
  }, [delayed, unsaved])

  return { isSaving, error, guardados, saneados, saveWaiting: delayed.saveWaiting }
}

/** Another tab may have changed or deleted the area since the page with the unsaved edit closed. */
async function isOvertaken({ getRepos }: AreasSource, left: UnsavedLayout): Promise<boolean> {
  const repos = await getRepos()
  if (!repos) throw new Error(AREAS_REPOSITORIES_UNAVAILABLE)
  const room = await repos.rooms.getRoom(left.roomId)
  if (!room) return true
  const now = new Date().toISOString()
  // The area was then changed before the clock was set back, and the edit was made since.
  const isOlderThanItSeems = room.updated_at > now && left.editedAt <= now
  return room.updated_at > left.editedAt && !isOlderThanItSeems
}

async function savePending(
  { getRepos }: AreasSource,
  { roomId, layout, scene }: PendingRoomLayout,
): Promise<{ dropped: boolean }> {
  const repos = await getRepos()
  if (!repos) throw new Error(AREAS_REPOSITORIES_UNAVAILABLE)
  if (!scene) {
    await repos.rooms.saveLayout(roomId, toStoredLayout(layout))
    return { dropped: false }
  }
  const counts = await repos.scene.saveRoomScene(roomId, toStoredLayout(layout), scene)
  const dropped = Object.values(counts).some((count) => count > 0)
  if (dropped) {
    logger.warn("[useLocalRoomLayoutAutosave] escena saneada al guardar", roomId, counts)
  }
  return { dropped }
}
