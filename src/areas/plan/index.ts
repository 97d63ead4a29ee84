export { RoomCanvas, type RoomCanvasProps } from "./RoomCanvas"
