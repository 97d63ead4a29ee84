export interface ActivityEvent {
  eventType: "app_opened" | "screen_viewed" | "control_touched"
  screenId?: string
  deviceId?: string
  controlId?: string
}
