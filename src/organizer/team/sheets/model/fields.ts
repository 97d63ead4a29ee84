import { type Translate, writtenDate } from "@/i18n"
import type { OrganizerItemKind } from "@/organizer/data/records"
import type { TeamPayload } from "@/organizer/team/sync"

export interface TeamField {
  key:
    | "name"
    | "title"
    | "description"
    | "content"
    | "due_at"
    | "starts_at"
    | "completed"
    | "duration_min"
  display: "text" | "long" | "instant" | "bool" | "number"
}

const WHAT_FOLLOWS: TeamField[] = [
  { key: "completed", display: "bool" },
  { key: "duration_min", display: "number" },
]

/** What people see of a shared item, and choose between in a merge. */
export const TEAM_FIELDS: Record<OrganizerItemKind, TeamField[]> = {
  task: [
    { key: "name", display: "text" },
    { key: "description", display: "long" },
    { key: "due_at", display: "instant" },
    ...WHAT_FOLLOWS,
  ],
  event: [
    { key: "description", display: "long" },
    { key: "starts_at", display: "instant" },
    ...WHAT_FOLLOWS,
  ],
  note: [
    { key: "title", display: "text" },
    { key: "content", display: "long" },
  ],
}

export const fieldValue = (payload: TeamPayload | null, key: string): unknown =>
  payload && Object.entries(payload).find(([name]) => name === key)?.[1]

export function formatTeamField(
  t: Translate,
  { key, display }: TeamField,
  payload: TeamPayload | null,
  locale: string,
): string {
  const value = fieldValue(payload, key)
  if (value === undefined || value === null || value === "") return "—"
  if (display === "bool") return t(value === true ? "organizer.team.yes" : "organizer.team.no")
  if (display === "number") return t("organizer.team.minutes", { n: value })
  const text = String(value)
  if (display !== "instant") return text
  return writtenDate(text, { dateStyle: "medium", timeStyle: "short" }, locale) || text
}

const LONGEST_TITLE = 80

export function teamPayloadTitle(payload: TeamPayload | null): string {
  if (!payload) return "—"
  const title = (
    "name" in payload
      ? payload.name
      : "content" in payload
        ? payload.title || payload.content
        : payload.description
  ).trim()
  return (title.length > LONGEST_TITLE ? `${title.slice(0, LONGEST_TITLE - 3)}…` : title) || "—"
}

export const differingTeamFields = (
  kind: OrganizerItemKind,
  server: TeamPayload | null,
  incoming: TeamPayload | null,
): TeamField[] =>
  TEAM_FIELDS[kind].filter(({ key }) => fieldValue(server, key) !== fieldValue(incoming, key))
