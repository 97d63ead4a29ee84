import { expect, it } from "vitest"
import {
  formatTimezoneName,
  SUGGESTED_TIMEZONES,
  searchTimezones,
  suggestedTimezones,
  timezoneOffsetLabel,
} from "./timezoneSearch"

it.each([
  ["londres", "Europe/London"],
  ["лондон", "Europe/London"],
  ["são paulo", "America/Sao_Paulo"],
  ["buenos aires", "America/Argentina/Buenos_Aires"],
])("finds the zone of %s", (query, zone) => {
  expect(searchTimezones(query)).toEqual([zone])
})

it.each(["  ", "constructor"])("finds nothing for '%s'", (query) => {
  expect(searchTimezones(query)).toEqual([])
})

it("suggests the user's own zone first and once", () => {
  const suggested = suggestedTimezones("Asia/Tokyo")
  expect(suggested[0]).toBe("Asia/Tokyo")
  expect(suggested).toHaveLength(SUGGESTED_TIMEZONES.length)
  expect(suggestedTimezones("Mars/Base")).toEqual(SUGGESTED_TIMEZONES)
})

it("names zones and their offsets as people read them", () => {
  expect(formatTimezoneName("America/Argentina/Buenos_Aires")).toBe("Buenos Aires, Argentina")
  expect(formatTimezoneName("UTC")).toBe("UTC")
  const [winter, summer] = [new Date("2026-01-15"), new Date("2026-07-15")]
  expect(timezoneOffsetLabel("Europe/London", winter)).toBe("UTC")
  expect(timezoneOffsetLabel("Europe/London", summer)).toBe("GMT+01:00")
  expect(timezoneOffsetLabel("Mars/Base", summer)).toBeUndefined()
})
