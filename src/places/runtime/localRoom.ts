import type { AreaIcon, RoomMode, RoomRecord } from "@/places/database"
import type { RoomLayout } from "@/places/layout"

/** An area as the screens show it. */
export interface LocalRoom {
  room_id: string
  name: string
  start_date: string
  created_at: string
  updated_at: string
  background_image: string | null
  layout: RoomLayout
  mode: RoomMode
  icon: AreaIcon | null
}

export function toLocalRoom(room: RoomRecord, backgroundImage: string | null): LocalRoom {
  return {
    room_id: room.id,
    name: room.name,
    start_date: room.start_date ?? "",
    created_at: room.created_at,
    updated_at: room.updated_at,
    background_image: backgroundImage,
    layout: { version: 2, ...room.layout },
    mode: room.mode,
    icon: room.icon,
  }
}
