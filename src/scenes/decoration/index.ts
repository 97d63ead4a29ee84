export { decoration } from "./decoration"
export { FRAME_MS, keepDrawing } from "./pace"
export { useMayDraw } from "./useMayDraw"
