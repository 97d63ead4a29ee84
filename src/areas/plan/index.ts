export { RoomCanvas } from "./lazyRoomCanvas"
export type { RoomCanvasProps } from "./RoomCanvas"
export { RoomCanvasErrorBoundary } from "./RoomCanvasErrorBoundary"
