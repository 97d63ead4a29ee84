export { decoration } from "./decoration"
export { createPace } from "./pace"
export { useMayDraw } from "./useMayDraw"
