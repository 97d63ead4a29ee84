export { TagBadge } from "./TagBadge"
