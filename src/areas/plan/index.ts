export { RoomCanvas } from "./lazyRoomCanvas"
export type { RoomCanvasProps } from "./RoomCanvas"
