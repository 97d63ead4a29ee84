import { expect, it } from "vitest"
import { toAlarmPage } from "./alarm"

it("keeps the alarms it can read, and counts the others", () => {
  const items = [null, { id: 7, type: "temp_high", severity: 3 }, { type: "hum_low" }]
  const page = toAlarmPage({ items })
  expect(page.items).toMatchObject([{ id: "7", type: "temp_high", severity: null, active: true }])
  expect(page.total).toBe(3)
})

it.each([[null], ["<html>"], [{}], [{ items: [null] }]])(
  "doesn't take %j for no alarms",
  (answer) => expect(() => toAlarmPage(answer)).toThrow(),
)
