export { ChatHeader, ChatPanelMenu } from "./ChatHeader"
export { ChatLayout } from "./ChatLayout"
export { ChatSidebar } from "./ChatSidebar"
export type { ChatPanelId } from "./panels"
