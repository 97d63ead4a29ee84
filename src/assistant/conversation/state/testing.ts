export { createAiChat } from "./aiChat"
