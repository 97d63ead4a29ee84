import { cleanup, render, screen } from "@testing-library/react"
import { afterEach, expect, it } from "vitest"
import { assignSeriesStyles } from "@/history/plot"
import { HistoryChartCard } from "./HistoryChartCard"

afterEach(cleanup)

const HOUR = 3_600_000

it.each([
  ["live", 1, 0, /^Live · Range$/],
  ["of its newest reading", 1, 9, /^Range · (Today|Yesterday) \d\d:\d\d$/],
  ["of its newest reading", 7, 2, /^Range · (Today|Yesterday) \d\d:\d\d$/],
  ["live", 90, 3, /^Live · Range$/],
  ["of its newest reading", 90, 9, /^Range · (Today|Yesterday) \d\d:\d\d$/],
])("calls a chart %s: of %d days, silent for %d hours", (_, days, hours, expected) => {
  showChart(days, [hours])
  expect(screen.getByTestId("history-chart-header").textContent).toMatch(expected)
})

it.each([1, 30])("reads no present value of one silent controller in %d days", (days) => {
  showChart(days, [5, 0])
  expect(screen.getByTestId("history-legend").textContent).toBe("Temp— °CTemp21.0 °C")
})

function showChart(days: number, silentHours: number[]) {
  const now = Date.now()
  const window = { start: now - days * 24 * HOUR, end: now }
  const refs = silentHours.map((_, tent) => ({ device: `tent ${tent}`, sensor: "temp" }) as const)
  const ignore = () => undefined
  render(
    <HistoryChartCard
      items={silentHours.map((hours, tent) => ({
        ref: refs[tent]!,
        points: [{ t: now - hours * HOUR, v: 21, lo: 21, hi: 21 }],
        style: assignSeriesStyles(refs, false)[tent]!,
        name: "Temp",
        device: null,
      }))}
      window={window}
      bounds={window}
      rangeLabel="Range"
      zoomed={false}
      status="ready"
      cursor={null}
      onCursor={ignore}
      onView={ignore}
      onRetry={ignore}
      locale="en"
      dark={false}
      height={262}
    />,
  )
}
