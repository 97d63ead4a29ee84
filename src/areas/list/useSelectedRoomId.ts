import { useCallback, useEffect, useState } from "react"
import { readRoomParam, setRoomParam } from "@/core/navigation"
import type { LocalRoom } from "@/places/runtime"

declare global {
  interface Window {
    __setSelectedRoomId?: (id: string | null) => void
    __openFirstRoomCanvas?: () => void
  }
}

/** The selected area, kept in the address so that a link opens it. */
export function useSelectedRoomId(rooms: readonly LocalRoom[]) {
  const [selectedRoomId, setSelected] = useState(readRoomParam)

  const setSelectedRoomId = useCallback((id: string | null) => {
    // The address first: the effect below would take the old one for a link.
    setRoomParam(id)
    setSelected(id)
  }, [])

  useEffect(() => {
    const linked = readRoomParam()
    if (linked && linked !== selectedRoomId && rooms.some((room) => room.room_id === linked)) {
      setSelected(linked)
    }
  }, [rooms, selectedRoomId])

  useEffect(() => {
    window.__setSelectedRoomId = setSelectedRoomId
    window.__openFirstRoomCanvas = () => {
      if (rooms[0]) setSelectedRoomId(rooms[0].room_id)
    }
    return () => {
      delete window.__setSelectedRoomId
      delete window.__openFirstRoomCanvas
    }
  }, [rooms, setSelectedRoomId])

  const selectedRoom = rooms.find((room) => room.room_id === selectedRoomId) ?? null
  return { selectedRoomId, setSelectedRoomId, selectedRoom }
}
