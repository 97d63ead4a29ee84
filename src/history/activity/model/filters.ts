import type { ActivityQuery, ActivityRecord } from "@/core/activity"

/** An empty text doesn't restrict. */
export interface ActivityFilters {
  deviceId: string
  screenId: string
  controlId: string
}

export const NO_FILTERS: ActivityFilters = { deviceId: "", screenId: "", controlId: "" }

export const ACTIVITY_PAGE_SIZE = 20

export function activityListQuery(
  { deviceId, screenId, controlId }: ActivityFilters,
  after: ActivityRecord | null,
): ActivityQuery {
  return {
    limit: ACTIVITY_PAGE_SIZE,
    ...(screenId && { screenId }),
    ...(deviceId && { deviceId }),
    ...(controlId && { controlId }),
    ...(after && { before: { occurredAt: after.occurred_at, id: after.id } }),
  }
}
