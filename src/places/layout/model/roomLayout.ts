import type { OutputBinding } from "./outputBinding"

export interface Point2 {
  x: number
  y: number
}

export interface Point3 extends Point2 {
  z: number
}

export interface RoomDimensions {
  width: number
  height: number
  depth: number
}

/** In metres; for a 3D area that has none of its own. */
export const DEFAULT_ROOM_DIMENSIONS: RoomDimensions = { width: 5, height: 2.5, depth: 4 }

export interface RoomDecoration {
  id: string
  catalogItemId: string
  x: number
  y: number
  z: number
  scale: number
  rotation: number
  imageUrl?: string
  opacity?: number
  path?: string
}

export type AirRole = "IN" | "OUT"

export interface RoomObject {
  id: string
  kind: "device"
  refId: string
  position: Point3
  rotation: Point3
  scale: number
  parentId?: string
  socket?: string
  hidden?: boolean
  locked?: boolean
  pack?: true
  binding?: OutputBinding
  airRole?: AirRole
}

export interface RoomCable {
  id: string
  fromId: string
  toId: string
  points: Point3[]
  color: string
  fromFallback: Point3
  toFallback: Point3
}

export const ROOM_SURFACES = [
  "floor",
  "ceiling",
  "wall_front",
  "wall_back",
  "wall_left",
  "wall_right",
] as const
export type RoomSurface = (typeof ROOM_SURFACES)[number]

/** What the database keeps: a layout without its version. */
export interface StoredRoomLayout {
  devices: Record<string, Point2>
  decorations: RoomDecoration[]
  mapPosition?: Point2
  dimensions?: RoomDimensions
  objects?: RoomObject[]
  hiddenSurfaces?: RoomSurface[]
  cables?: RoomCable[]
}

export interface RoomLayout extends StoredRoomLayout {
  version: 2
}
