export { ChatMarkdown } from "./ChatMarkdown"
export { ChatMessageBubble } from "./ChatMessageBubble"
export { RunningStatus, ThinkingIndicator, ToolRunningStatus } from "./RunningStatus"
export { TenantContextBadge } from "./TenantContextBadge"
