import { afterEach, expect, it, vi } from "vitest"
import { i18n } from "@/i18n"
import { writtenDuration, writtenEnd } from "."

afterEach(() => vi.unstubAllEnvs())

it.each([
  [5, "5 min"],
  [60, "1 hour"],
  [90, "90 min"],
  [180, "3 hours"],
  [1435, "23 h 55 min"],
  [1440, "1 day"],
  [2 * 1440 + 60, "2 days 1 h"],
])("says %d minutes as a person would", (minutes, text) => {
  expect(writtenDuration(minutes, i18n.t)).toBe(text)
})

it("names the day of an end after midnight, also when the clocks change that night", () => {
  vi.stubEnv("TZ", "Europe/Berlin")
  const endOf = (start: string, durationMin: number) =>
    writtenEnd({ start: new Date(start), durationMin }, { day: "numeric", month: "short" })
  expect(endOf("2026-10-24T20:00", 240)).toBe("00:00")
  expect(endOf("2026-10-24T20:00", 241)).toMatch(/25.*00:01/)
  expect(endOf("2026-10-24T12:00", 1440)).toMatch(/25.*11:00/)
})
