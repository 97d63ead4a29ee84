export interface ActivityEvent {
  eventType: "app_opened" | "screen_viewed" | "control_touched"
  screenId?: string
  deviceId?: string
  controlId?: string
}

export interface ActivityRecord {
  id: number
  tenant_id: string
  user_id: string
  event_type: string
  occurred_at: string
  screen_id: string | null
  device_id: string | null
  control_id: string | null
}

/** An absent id doesn't filter; null finds the records without one. */
export interface ActivityQuery {
  limit?: number
  screenId?: string | null
  deviceId?: string | null
  controlId?: string | null
  before?: { occurredAt: string; id: number }
}

export interface ActivityFilterOptions {
  screenIds: string[]
  deviceIds: string[]
  controlIds: string[]
}
