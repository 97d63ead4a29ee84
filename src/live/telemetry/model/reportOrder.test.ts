import { expect, it } from "vitest"
import { createReportOrder } from "./reportOrder"

const at = (time: string) => `2026-03-01T${time}Z`

it.each([
  ["a newer report", at("10:00:05"), 5000, true],
  ["an older report that comes late", at("09:59:55"), 5000, false],
  ["a report without a readable time", "soon", 5000, true],
  ["the first report of a clock that was set back", at("09:00:31"), 30_000, true],
  ["a report of such a clock when this device's was set back too", at("09:00:31"), -30_000, true],
])("judges %s", (_, reportedAt, after, expected) => {
  const accepts = createReportOrder()
  expect(accepts("tent", at("10:00:00"), 0)).toBe(true)
  expect(accepts("shed", at("09:00:00"), 0)).toBe(true)
  expect(accepts("tent", reportedAt, after)).toBe(expected)
})

it("follows a clock that was set back, though polls repeat the last report before", () => {
  const accepts = createReportOrder()
  for (let now = 0; now <= 30_000; now += 5000) accepts("tent", at("10:00:00"), now)
  expect(accepts("tent", at("09:00:30"), 30_000)).toBe(true)
  expect(accepts("tent", at("09:00:35"), 35_000)).toBe(true)
})
