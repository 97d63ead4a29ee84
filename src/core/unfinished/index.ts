export { useUnfinished } from "./unfinished"
