import { expect, it } from "vitest"
import { DISABLED_EXIT_TIMER } from "@/controller/fields"
import { rangeText, spanOf, startOf, stopAt } from "./timerSpan"

it.each([
  ["over midnight", 20 * 60, "23:50 → 00:10:00"],
  ["almost a day", 1439 * 60 + 59, "23:50 → 23:49:59"],
  ["nothing", 0, "23:50 → 23:50:00"],
])("keeps a duration of %s", (_, span, shown) => {
  const start = { ...DISABLED_EXIT_TIMER, enabled: true, on_h: 23, on_m: 50 }
  const timer = { ...start, ...stopAt(startOf(start) + span) }
  expect(rangeText(timer)).toBe(shown)
  expect(spanOf(timer)).toBe(span)
})
