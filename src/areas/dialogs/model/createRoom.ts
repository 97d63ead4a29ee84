import type { AreaIcon, RoomMode } from "@/places/database"
import type { RoomDimensions } from "@/places/layout"

export interface CreateRoomRequest {
  name: string
  start_date: string | null
  mode: RoomMode
  dimensions?: RoomDimensions
  icon?: AreaIcon
}

export interface CreateRoomFields {
  name: string
  startDate: string
  mode: RoomMode
  icon: AreaIcon
  width: string
  height: string
  depth: string
}

type CreateRoomProblem =
  | "rooms.create_name_required"
  | "rooms.create_start_date_required"
  | "rooms.create_dimensions_required"

const toNumber = (text: string) => Number(text.replace(",", "."))

function isValidRoomDimension(text: string): boolean {
  const size = toNumber(text)
  return Number.isFinite(size) && size > 0 && size <= 100
}

export function readCreateRoom(fields: CreateRoomFields): CreateRoomRequest | CreateRoomProblem {
  const { startDate: start_date, mode, icon, width, height, depth } = fields
  const name = fields.name.trim()
  if (!name) return "rooms.create_name_required"
  if (mode === "simple") return { name, start_date: null, mode, icon }
  if (!start_date) return "rooms.create_start_date_required"
  if (mode !== "3d") return { name, start_date, mode }
  if (![width, height, depth].every(isValidRoomDimension)) {
    return "rooms.create_dimensions_required"
  }
  return {
    name,
    start_date,
    mode,
    dimensions: { width: toNumber(width), height: toNumber(height), depth: toNumber(depth) },
  }
}
