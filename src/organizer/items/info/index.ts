import type { InfoSection } from "@/core/ui"
import { i18n } from "@/i18n"

export type OrganizerView = "timeline" | "calendar" | "tasks" | "events" | "notes" | "automation"

const PARTS = ["what_it_is", "what_for", "how_to_use", "example", "more"] as const

/** What a view's information sheet says, in the language of the moment. */
export function organizerInfoContent(view: OrganizerView): InfoSection[] {
  return PARTS.map((part) => ({
    label: i18n.t(`organizer.info.labels.${part}`),
    content: i18n.t(`organizer.info.${view}.${part}`),
  }))
}
