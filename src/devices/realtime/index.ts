export type { RealtimeStatus } from "./connection"
export type { RealtimeMessage } from "./model/message"
export { type RealtimeSocket, useRealtimeSocket } from "./useRealtimeSocket"
