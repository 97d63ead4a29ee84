export { decoration } from "./decoration"
export { useMayDraw } from "./useMayDraw"
