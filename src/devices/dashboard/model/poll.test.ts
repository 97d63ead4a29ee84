import { expect, it } from "vitest"
import { pollReportTime, readPollAnswers } from "./poll"

it("takes the outputs' readings over the latest ones, and settings from the targets", () => {
  const values = readPollAnswers({
    latest: { metrics: { temperature: 21.5, hum: 50 } },
    output: { states: { actual_temperature: 22, relay_2_state: "1" }, sensors_reported_at: "?" },
    setpoint: { targets: { co2_setpoint: 900 } },
  })
  expect(values).toEqual({
    temp_1_c: 22,
    humidity_rh: 50,
    out_2_state: true,
    sensors_reported_at: null,
    csp: 900,
  })
})

it("reads nothing from failed requests and answers without states", () => {
  expect(readPollAnswers({ output: { reported_at: "2026-03-01T10:00:00Z" } })).toEqual({})
})

it("dates the answers by the device's newest report", () => {
  const answers = {
    latest: { timestamp: "2026-03-01T10:00:00Z" },
    output: { reported_at: "2026-03-01T10:00:05Z" },
  }
  expect(pollReportTime(answers)).toBe(Date.parse("2026-03-01T10:00:05Z"))
  expect(pollReportTime({ latest: {}, output: undefined })).toBeNull()
})
