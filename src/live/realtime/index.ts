export type { RealtimeStatus } from "./connection"
export type { RealtimeMessage } from "./model/message"
export { useRealtimeSocket } from "./useRealtimeSocket"
