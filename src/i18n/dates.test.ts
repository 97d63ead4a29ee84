import { afterEach, expect, it, vi } from "vitest"
import { writtenDate } from "./dates"

afterEach(() => vi.unstubAllEnvs())

it.each([
  ["en", "January 5"],
  ["de", "5. Januar"],
  ["es", "5 de enero"],
])("writes a day as %s does", (language, text) => {
  const day = { day: "numeric", month: "long" } as const
  expect(writtenDate(new Date(2026, 0, 5), day, language)).toBe(text)
})

it.each([
  ["en", "27 Dec 2026, 00:05"],
  ["de", "27.12.2026, 00:05"],
])("writes %s as the region of its reader does, and hours as the timeline", (language, text) => {
  vi.spyOn(navigator, "languages", "get").mockReturnValue(["de-AT", "en-GB", "en-US"])
  const moment = { dateStyle: "medium", timeStyle: "short" } as const
  expect(writtenDate(new Date(2026, 11, 27, 0, 5), moment, language)).toBe(text)
})

it("writes dates where the host names no real language", () => {
  vi.spyOn(navigator, "languages", "get").mockReturnValue(["en-US@posix"])
  expect(writtenDate(new Date(2026, 11, 27), { dateStyle: "medium" }, "en")).toBe("Dec 27, 2026")
})

it("writes nothing for what isn't a date", () => {
  expect(writtenDate("soon", { dateStyle: "medium" }, "en")).toBe("")
})

it("writes the hour of the place that its reader has flown to", () => {
  const written = () =>
    writtenDate("2026-07-05T20:30:00Z", { weekday: "short", hour: "2-digit" }, "en")
  vi.stubEnv("TZ", "Europe/Berlin")
  expect(written()).toBe("Sun, 22")
  vi.stubEnv("TZ", "Asia/Tokyo")
  expect(written()).toBe("Mon, 05")
})
