export { decoration } from "./decoration"
