import { expect, it } from "vitest"
import { writtenDate } from "./dates"

it.each([
  ["en", "January 5"],
  ["de", "5. Januar"],
  ["es", "5 de enero"],
])("writes a day as %s does", (language, text) => {
  const day = { day: "numeric", month: "long" } as const
  expect(writtenDate(new Date(2026, 0, 5), day, language)).toBe(text)
})

it("writes nothing for what isn't a date", () => {
  expect(writtenDate("soon", { dateStyle: "medium" }, "en")).toBe("")
})
