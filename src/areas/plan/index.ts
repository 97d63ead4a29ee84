import { lazy } from "react"

export type { RoomCanvasProps } from "./RoomCanvas"
export { RoomCanvasErrorBoundary } from "./RoomCanvasErrorBoundary"

/** The canvas library is loaded with the first plan that is opened. */
export const RoomCanvas = lazy(async () => ({
  default: (await import("./RoomCanvas")).RoomCanvas,
}))
