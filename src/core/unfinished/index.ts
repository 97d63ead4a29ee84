export { useKeepUnfinished, useUnfinishedKey } from "./unfinished"
