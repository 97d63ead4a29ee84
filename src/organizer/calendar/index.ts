export { computeFetchRange } from "./model/fetchRange"
