/*
 * Checks a shared item's payload against a table that holds one check per field for each kind.
 */
import type { TeamItem } from "./shared"

const text = (value: unknown) => typeof value === "string"
const flag = (value: unknown) => typeof value === "boolean"
const orNull = (check: (value: unknown) => boolean) => (value: unknown) =>
  value === null || check(value)
/**
 * Null passes, but a missing value, a fraction or a numeric string does not.
 */
const minutes = orNull(Number.isInteger)

const FIELDS: Record<TeamItem["kind"], Record<string, (value: unknown) => boolean>> = {
  task: { name: text, description: text, due_at: text, completed: flag, duration_min: minutes },
  event: {
    description: text,
    starts_at: text,
    completed: flag,
    duration_min: minutes,
    task_item_id: orNull(text),
  },
  note: { title: orNull(text), content: text },
}

/** Exactly the fields of its kind: nothing else may reach the team. */
export function isContentOf(kind: TeamItem["kind"], payload: unknown): boolean {
  if (typeof payload !== "object" || payload === null) return false
  const fields = FIELDS[kind]
  const given = Object.entries(payload)
  // Equal counts and known names together rule out missing fields: a note with only a title has
  // one entry against two and fails.
  return (
    given.length === Object.keys(fields).length &&
    given.every(([name, value]) => fields[name]?.(value) === true)
  )
}
