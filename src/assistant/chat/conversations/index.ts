export { ConversationsPanel } from "./ConversationsPanel"
