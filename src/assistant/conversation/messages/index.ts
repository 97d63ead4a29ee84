export { ChatMarkdown } from "./ChatMarkdown"
export { ChatMessageBubble } from "./ChatMessageBubble"
export { ThinkingIndicator, ToolRunningStatus } from "./RunningStatus"
export { TenantContextBadge } from "./TenantContextBadge"
