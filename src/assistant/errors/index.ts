export { presentAiError } from "./presentAiError"
