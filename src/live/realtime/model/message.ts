/** One parsed message of the realtime channel; each type carries its own further fields. */
export interface RealtimeMessage {
  type: string
  device_id?: unknown
  [field: string]: unknown
}

export function parseRealtimeMessage(text: string): RealtimeMessage | null {
  const message: unknown = JSON.parse(text)
  const hasType =
    typeof message === "object" &&
    message !== null &&
    typeof (message as { type?: unknown }).type === "string"
  return hasType ? (message as RealtimeMessage) : null
}
