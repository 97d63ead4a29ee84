export { TemplatesPanel } from "./TemplatesPanel"
