import { expect, it } from "vitest"
import { backgroundNow, buildBackgroundContext } from "./context"

it.each([
  ["2026-03-02T05:59", "night", null],
  ["2026-03-02T06:00", "dusk", null],
  ["2026-03-02T09:00", "day", null],
  ["2026-03-02T16:59", "day", null],
  ["2026-03-02T17:00", "dusk", null],
  ["2026-03-02T20:00", "night", null],
  ["2026-12-09T12:00", "day", null],
  ["2026-12-10T12:00", "day", "christmas"],
  ["2026-12-30T23:00", "night", "christmas"],
  ["2026-12-31T12:00", "day", null],
])("at %s it is %s, holiday %s", (time, band, holiday) => {
  expect(buildBackgroundContext(new Date(time))).toMatchObject({ band, holiday })
})

it.each([
  ["?e2e=1&bghour=13", 13],
  ["?e2e=1&bghour=", 0],
  ["?e2e=1", 10],
  ["?e2e=1&bghour=soon", 10],
  ["?bghour=13", 10],
  ["?bgctx=christmas", 10],
  ["?e2e=1&bgctx=night", 23],
  ["?e2e=1&bgctx=night&bghour=8", 8],
  ["?e2e=1&bgctx=christmas&bghour=8", 22],
])("the address %s asks for %i o'clock", (search, hour) => {
  const now = new Date(2026, 2, 2, 10, 30)
  expect(backgroundNow(now, search).getHours()).toBe(hour)
})
