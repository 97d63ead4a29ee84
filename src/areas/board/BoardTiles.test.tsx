import { cleanup, render, screen } from "@testing-library/react"
import { afterEach, expect, it, vi } from "vitest"
import { AlarmsTile } from "./BoardTiles"
import type { BoardAlarm } from "./model/alarms"

afterEach(cleanup)

const hot: BoardAlarm = {
  id: "hot",
  deviceId: "tent",
  deviceName: "Tent",
  severity: "high",
  message: "Too warm",
  triggeredAt: null,
}

it.each([
  { alarms: [hot], rows: 1 },
  { alarms: [], rows: 0 },
])("keeps $rows known alarms without a connection, and claims no count", ({ alarms, rows }) => {
  const handlers = { onOpenList: vi.fn(), onOpenAlarm: vi.fn() }
  render(<AlarmsTile alarms={alarms} hiddenCount={0} status="offline" {...handlers} />)
  expect(screen.getByTestId("area-board-alarms-offline")).toBeTruthy()
  expect(screen.queryAllByText(/Too warm/)).toHaveLength(rows)
  expect(screen.queryByTestId("area-board-alarms-count")).toBeNull()
  expect(screen.queryByTestId("area-board-alarms-empty")).toBeNull()
})
