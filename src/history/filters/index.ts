export { FilterSelect } from "./FilterSelect"
