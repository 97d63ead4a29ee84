import { cleanup, render, screen } from "@testing-library/react"
import { afterEach, expect, it } from "vitest"
import { assignSeriesStyles } from "@/history/plot"
import { HistoryChartCard } from "./HistoryChartCard"

afterEach(cleanup)

const HOUR = 3_600_000

it.each([
  ["live", 1, 0, /^Live · Range$/],
  ["of its newest reading", 1, 9, /^Range · (Today|Yesterday) \d\d:\d\d$/],
  ["live", 90, 3, /^Live · Range$/],
  ["of its newest reading", 90, 9, /^Range · (Today|Yesterday) \d\d:\d\d$/],
])("calls a chart %s: of %d days, silent for %d hours", (_, days, hours, expected) => {
  const now = Date.now()
  const window = { start: now - days * 24 * HOUR, end: now }
  const ref = { device: "tent", sensor: "temp" } as const
  const reading = { t: now - hours * HOUR, v: 21, lo: 21, hi: 21 }
  const ignore = () => undefined
  render(
    <HistoryChartCard
      items={[
        {
          ref,
          points: [reading],
          style: assignSeriesStyles([ref], false)[0]!,
          name: "Temp",
          device: null,
        },
      ]}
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
  expect(screen.getByTestId("history-chart-header").textContent).toMatch(expected)
})
