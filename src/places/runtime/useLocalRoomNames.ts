import { useEffect, useState } from "react"
import { getAreasRepositories } from "./areasRuntime"
import { onAreasChangedElsewhere } from "./otherWindows"
import { useAreasStatusStore } from "./status"
import type { AreasSource } from "./useLocalRooms"

export interface LocalRoomName {
  room_id: string
  name: string
}

const OPEN_DATABASE: AreasSource = { getRepos: getAreasRepositories }

/** Ids and names only, for pickers and labels. */
export function useLocalRoomNames({ getRepos }: AreasSource = OPEN_DATABASE) {
  const statusKind = useAreasStatusStore((store) => store.status.kind)
  const [rooms, setRooms] = useState<LocalRoomName[]>([])
  const [isLoading, setIsLoading] = useState(true)

  // biome-ignore lint/correctness/useExhaustiveDependencies: another status means other areas
  useEffect(() => {
    let stale = false
    const read = () =>
      readNames(getRepos).then((names) => {
        if (stale) return
        setRooms(names)
        setIsLoading(false)
      })
    void read()
    const ignore = onAreasChangedElsewhere(() => void read())
    return () => {
      stale = true
      ignore()
    }
  }, [getRepos, statusKind])

  return { rooms, isLoading }
}

async function readNames(getRepos: AreasSource["getRepos"]): Promise<LocalRoomName[]> {
  try {
    const repos = await getRepos()
    const rooms = (await repos?.rooms.listRooms()) ?? []
    return rooms.map(({ id, name }) => ({ room_id: id, name }))
  } catch {
    return []
  }
}
