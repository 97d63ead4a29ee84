import { createEvent, fireEvent, render, renderHook, screen } from "@testing-library/react"
import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { DEVICE_HEADING } from "../card/OverviewDeviceCard"
import { RELAY_CONTROLS } from "../card/RelaySwitches"
import { useCardGuard } from "./useCardGuard"

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it("ignores presses on relays and names until the next card has stood still for a second", () => {
  const onPress = vi.fn()
  const { result, rerender } = renderHook((shown) => useCardGuard(shown.page, shown.device), {
    initialProps: { page: 0, device: "tent" },
  })
  const guard = result.current
  render(
    <div onPointerDownCapture={guard.onPointerDownCapture} onClickCapture={guard.onClickCapture}>
      <div data-testid={RELAY_CONTROLS}>
        <button type="button" onClick={() => onPress("relay")}>
          relay
        </button>
      </div>
      <button type="button" data-testid={DEVICE_HEADING} onClick={() => onPress("name")}>
        name
      </button>
      <button type="button" onClick={() => onPress("other")}>
        other
      </button>
    </div>,
  )
  const press = (name: string, { detail = 1, lateMs = 0 } = {}) => {
    const button = screen.getByText(name)
    const fire = (event: Event, agoMs: number) => {
      Object.defineProperty(event, "timeStamp", { value: performance.now() - agoMs })
      fireEvent(button, event)
    }
    if (detail) fire(createEvent.pointerDown(button), lateMs)
    fire(createEvent.click(button, { detail }), 0)
  }

  guard.noteMove()
  vi.advanceTimersByTime(1400)
  guard.noteProgress()
  vi.advanceTimersByTime(1400)
  rerender({ page: 1, device: "veg room" })
  vi.setSystemTime(Date.now() - 3_600_000)
  vi.advanceTimersByTime(900)
  press("relay")
  press("relay", { detail: 0 })
  press("name")
  press("name", { detail: 0 })
  press("other")
  expect(onPress.mock.calls, "the keyboard always opens").toEqual([["name"], ["other"]])

  vi.advanceTimersByTime(600)
  press("relay", { lateMs: 550 })
  expect(onPress, "the finger came down before").toHaveBeenCalledTimes(2)
  press("relay")
  expect(onPress).toHaveBeenLastCalledWith("relay")

  guard.noteOwnMove()
  guard.noteProgress()
  press("relay")
  expect(onPress, "whoever moves the cards needn't wait").toHaveBeenCalledTimes(4)

  rerender({ page: 1, device: "new" })
  press("relay")
  expect(onPress, "another device took the place").toHaveBeenCalledTimes(4)
})

it("keeps a card in place until its command has ended", () => {
  const guard = renderHook(() => useCardGuard(0, "d0")).result.current
  const card = (isBusy: boolean) => (
    <section ref={guard.cards}>
      <button type="button" role="switch" aria-checked aria-busy={isBusy} />
    </section>
  )
  const { rerender } = render(card(true))
  expect(guard.isInUse()).toBe(true)
  rerender(card(false))
  expect(guard.isInUse()).toBe(false)
})
