export { AiChatPanel } from "./AiChatPanel"
