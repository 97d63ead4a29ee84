import { cleanup, render, screen } from "@testing-library/react"
import { afterEach, expect, it } from "vitest"
import { assignSeriesStyles } from "@/history/plot"
import { HistoryChartCard } from "./HistoryChartCard"

afterEach(cleanup)

const HOUR = 3_600_000

it.each([
  ["live", 0, /^Live · 24H$/],
  ["of its newest reading", 9, /^24H · (Today|Yesterday) \d\d:\d\d$/],
])("calls a chart %s when its controllers fell silent %d hours ago", (_, hours, expected) => {
  const now = Date.now()
  const window = { start: now - 24 * HOUR, end: now }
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
      rangeLabel="24H"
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
