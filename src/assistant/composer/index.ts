export { ChatComposer } from "./ChatComposer"
