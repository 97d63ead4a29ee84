export const ORGANIZER_TABS = ["timeline", "calendar", "tasks", "events", "notes"] as const

export type OrganizerTab = (typeof ORGANIZER_TABS)[number]

export const tabFromViewParam = (view: string | null): OrganizerTab =>
  ORGANIZER_TABS.find((tab) => tab === view) ?? "timeline"
