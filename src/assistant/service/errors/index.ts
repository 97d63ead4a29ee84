export { chatErrorText, presentAiError } from "./presentAiError"
