import { expect, it } from "vitest"
import { formatAxisValue, formatMomentLabel } from "./model/labels"

it.each([
  ["vpd", 1, "1.0"],
  ["vpd", 0.95, "0.95"],
  ["co2", 950, "950"],
  ["co2", 1000, "1k"],
  ["co2", 1050, "1.05k"],
  ["temp", 21.5, "21.5"],
] as const)("labels the %s axis at %d with %s", (family, value, expected) => {
  expect(formatAxisValue("en")(family, value)).toBe(expected)
})

it.each([
  [new Date(2026, 2, 2, 0, 5), "history.v2.today_at 00:05"],
  [new Date(2026, 2, 1, 23, 59), "history.v2.yesterday_at 23:59"],
  [new Date(2026, 1, 28, 7, 0), "Sat 28 Feb 07:00"],
])("names the moment %s", (time, expected) => {
  const label = formatMomentLabel((key, _, values) => `${key} ${values?.time}`, {
    time: time.getTime(),
    now: new Date(2026, 2, 2, 0, 10).getTime(),
    locale: "en-GB",
  })
  expect(label.replace(",", "")).toBe(expected)
})

it("keeps the day apart from a month that is written as a number", () => {
  const [time, now] = [new Date(2026, 11, 11), new Date(2026, 11, 27)].map(Number) as [
    number,
    number,
  ]
  expect(formatMomentLabel((key) => key, { time, now, locale: "bg" })).toContain("11.12 ")
})
