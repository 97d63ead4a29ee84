import { useEffect, useRef, useState } from "react"
import type { RoomScene } from "@/areas/database"
import { type RoomLayout, toStoredLayout } from "@/areas/layout"
import {
  AREAS_REPOSITORIES_UNAVAILABLE,
  type AreasSource,
  getAreasRepositories,
  writeBeforeAreasClose,
} from "@/areas/runtime"
import { logger } from "@/core/log"
import { createDelayedSave } from "./delayedSave"
import type { PendingRoomLayout } from "./model/pendingLayout"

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

  const save = async (pending: PendingRoomLayout) => {
    setIsSaving(true)
    try {
      const { dropped } = await savePending(source, pending)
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
    if (roomId && layout) delayed.add({ roomId, layout, ...(scene && { scene }) })
  }, [delayed, roomId, layout, scene])

  useEffect(() => {
    // The phone may end an app in the background without another word.
    const saveWhenHidden = () => document.hidden && delayed.saveWaiting()
    document.addEventListener("visibilitychange", saveWhenHidden)
    const stopWriting = writeBeforeAreasClose(delayed.saveWaiting)
    return () => {
      stopWriting()
      document.removeEventListener("visibilitychange", saveWhenHidden)
      delayed.saveWaiting()
    }
  }, [delayed])

  return { isSaving, error, guardados, saneados, saveWaiting: delayed.saveWaiting }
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
