import { QueryClient, QueryClientProvider } from "@tanstack/react-query"
import { act, fireEvent, render, renderHook, screen } from "@testing-library/react"
import { expect, it, vi } from "vitest"
import { buildExitTimerPayload, DISABLED_EXIT_TIMER } from "@/controller/fields"
import { hasUnsentSchedule } from "./scheduleDrafts"
import { useExitTimerSchedule } from "./useExitTimerSchedule"
import { useScheduleQuestion } from "./useScheduleQuestion"

const timers = Array(12).fill(DISABLED_EXIT_TIMER)
const morning = { ...DISABLED_EXIT_TIMER, enabled: true, on_h: 6, off_h: 8 }
const onController = buildExitTimerPayload(1, timers)

function open(reported = onController) {
  const cache = new QueryClient()
  return renderHook(() => useExitTimerSchedule("d1", 1, reported), {
    wrapper: ({ children }) => <QueryClientProvider client={cache}>{children}</QueryClientProvider>,
  })
}

it("keeps an edited schedule while another exit is looked at, and reads an untouched one anew", () => {
  const first = open()
  act(() => first.result.current.patchTimer(2, morning))
  first.unmount()

  const again = open()
  expect(hasUnsentSchedule("d1")).toBe(true)
  expect(again.result.current).toMatchObject({ status: "dirty", draft: timers.with(1, morning) })
  act(() => again.result.current.deleteTimer(2))
  expect(hasUnsentSchedule("d1")).toBe(false)
  again.unmount()

  const { result } = open(buildExitTimerPayload(1, timers.with(4, morning)))
  expect(result.current).toMatchObject({ status: "clean", draft: timers.with(4, morning) })
})

const leave = vi.fn()

function Dashboard() {
  const { request, dialog } = useScheduleQuestion("d1")
  return (
    <>
      <button type="button" onClick={() => request(leave)}>
        Leave
      </button>
      {dialog}
    </>
  )
}

it("asks about an edited schedule until the grower has let it go", async () => {
  const { result } = open()
  act(() => result.current.patchTimer(2, morning))
  render(<Dashboard />)
  const press = (text: string) => act(async () => void fireEvent.click(screen.getByText(text)))
  await press("Leave")
  expect(leave).not.toHaveBeenCalled()
  await press("Close")
  await press("Leave")
  expect(leave).toHaveBeenCalledTimes(2)
  expect(result.current).toMatchObject({ status: "clean", draft: timers })
})
