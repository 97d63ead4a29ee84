import { useCallback, useEffect, useRef, useState } from "react"
import { getAreaBackgroundUrl, removeAreaFiles } from "@/places/areaFiles"
import type { AreasRepositories, CreateRoomInput, RoomPatch } from "@/places/database"
import { getAreasRepositories, openAreasAtBoot } from "./areasRuntime"
import { type LocalRoom, toLocalRoom } from "./localRoom"
import { announceAreasChange, onAreasChangedElsewhere } from "./otherWindows"
import { useAreasStatusStore } from "./status"

export const AREAS_REPOSITORIES_UNAVAILABLE = "AREAS_REPOSITORIES_UNAVAILABLE"

export interface AreasSource {
  getRepos: () => Promise<AreasRepositories | null>
}

const OPEN_DATABASE: AreasSource = { getRepos: getAreasRepositories }

export function useLocalRooms({ getRepos }: AreasSource = OPEN_DATABASE) {
  const statusKind = useAreasStatusStore((store) => store.status.kind)
  const [rooms, setRooms] = useState<LocalRoom[]>([])
  const [unreadableCount, setUnreadableCount] = useState(0)
  /** The database's status when the areas were last read. */
  const [readAs, setReadAs] = useState<string | null>(null)
  const [error, setError] = useState<Error | null>(null)
  const lastRead = useRef(0)

  const refresh = useCallback(async () => {
    lastRead.current += 1
    const read = lastRead.current
    const { kind } = useAreasStatusStore.getState().status
    // A slow read must not bring back what a newer one, perhaps of another user, has replaced.
    const isLatest = () => read === lastRead.current
    try {
      const repos = await getRepos()
      const listed = repos ? await readLocalRooms(repos) : []
      if (!isLatest()) return
      setRooms(listed)
      setUnreadableCount(repos?.rooms.quarantinedIds().length ?? 0)
      if (repos) setError(null)
    } catch (failure) {
      if (isLatest()) setError(failure instanceof Error ? failure : new Error(String(failure)))
    } finally {
      if (isLatest()) setReadAs(kind)
    }
  }, [getRepos])

  // biome-ignore lint/correctness/useExhaustiveDependencies: another status means other areas
  useEffect(() => {
    void refresh()
  }, [refresh, statusKind])

  useEffect(() => {
    // Another window may have changed the areas, and an edit of the old ones would undo that.
    const refreshWhenSeen = () => void (document.hidden || refresh())
    document.addEventListener("visibilitychange", refreshWhenSeen)
    const ignore = onAreasChangedElsewhere(() => void refresh())
    return () => {
      document.removeEventListener("visibilitychange", refreshWhenSeen)
      ignore()
    }
  }, [refresh])

  const retry = useCallback(() => openAreasAtBoot().then(refresh), [refresh])

  const write = useCallback(
    async <T>(work: (repos: AreasRepositories) => Promise<T>): Promise<T> => {
      const repos = await getRepos()
      if (!repos) throw new Error(AREAS_REPOSITORIES_UNAVAILABLE)
      const result = await work(repos)
      announceAreasChange()
      await refresh()
      return result
    },
    [getRepos, refresh],
  )
  const createRoom = useCallback(
    (input: CreateRoomInput) => write((repos) => repos.rooms.createRoom(input)),
    [write],
  )
  const updateRoom = useCallback(
    (id: string, patch: RoomPatch) => write((repos) => repos.rooms.updateRoom(id, patch)),
    [write],
  )
  const deleteRoom = useCallback(
    (id: string) => write((repos) => deleteRoomWithFiles(repos, id)),
    [write],
  )

  // Before the database is open and read, nobody can say that there are no areas.
  const isUnknown = statusKind === "closed" || readAs !== statusKind
  const isShut = statusKind === "blocked" || statusKind === "unavailable"
  return {
    rooms,
    unreadableCount,
    isLoading: readAs === null || (isUnknown && rooms.length === 0 && !error),
    error,
    /** There may be areas, but none can be shown. */
    isFailed: rooms.length === 0 && (error !== null || isShut),
    retry,
    refresh,
    createRoom,
    updateRoom,
    deleteRoom,
  }
}

async function readLocalRooms(repos: AreasRepositories): Promise<LocalRoom[]> {
  const [rooms, byRoom] = await Promise.all([
    repos.rooms.listRooms(),
    repos.files.listFilesByRoom(),
  ])
  const files = { listRoomFiles: async (roomId: string) => byRoom.get(roomId) ?? [] }
  return Promise.all(
    rooms.map(async (room) => toLocalRoom(room, await getAreaBackgroundUrl({ files }, room.id))),
  )
}

/** The row goes first: an area that cannot be deleted keeps its photo and its 3D model. */
async function deleteRoomWithFiles(repos: AreasRepositories, id: string): Promise<void> {
  const files = await repos.files.listRoomFiles(id)
  await repos.rooms.deleteRoom(id)
  await removeAreaFiles({ files: { listRoomFiles: async () => files } }, id)
}
