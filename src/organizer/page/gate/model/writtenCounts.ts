import type { Translate } from "@/i18n"

const TEXTS = {
  tasks: "organizer.count_tasks",
  events: "organizer.count_events",
  notes: "organizer.count_notes",
} as const

/** "1 task" and "3 notes", each in its own plural form, for a sentence that names several. */
export function writtenCounts(t: Translate, counts: { [Kind in keyof typeof TEXTS]?: number }) {
  const write = (kind: keyof typeof TEXTS) => t(TEXTS[kind], { count: counts[kind] ?? 0 })
  return { tasks: write("tasks"), events: write("events"), notes: write("notes") }
}
