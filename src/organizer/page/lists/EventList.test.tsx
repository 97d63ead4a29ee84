import { act, cleanup, render, screen } from "@testing-library/react"
import { afterEach, expect, it, vi } from "vitest"
import { EventList } from "./EventList"

afterEach(() => {
  cleanup()
  vi.useRealTimers()
})

it("calls tomorrow's event today once midnight has passed", () => {
  vi.useFakeTimers({ now: new Date(2027, 0, 14, 23, 59) })
  const event = {
    event_id: "1",
    description: "Harvest",
    date: new Date(2027, 0, 15, 10).toISOString(),
    completed: false,
    duration_min: null,
    column_index: 0,
    room_id: null,
    task_id: null,
    source_type: "manual" as const,
  }
  const nothing = async () => undefined
  render(
    <EventList
      events={{ kind: "known", data: [event], outdated: false, retry: nothing }}
      onDelete={nothing}
      onToggle={nothing}
    />,
  )
  screen.getByText("Tomorrow")
  act(() => vi.advanceTimersByTime(120_000))
  expect(screen.getByText("Today")).toBeTruthy()
})
