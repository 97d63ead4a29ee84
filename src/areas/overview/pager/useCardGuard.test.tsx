import { fireEvent, render, renderHook, screen } from "@testing-library/react"
import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { DEVICE_HEADING } from "../card/OverviewDeviceCard"
import { RELAY_CONTROLS } from "../card/RelaySwitches"
import { useCardGuard } from "./useCardGuard"

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it("ignores presses on relays and names until the cards have stood still for a second", () => {
  const onPress = vi.fn()
  const guard = renderHook(useCardGuard).result.current
  render(
    <div onClickCapture={guard.onClickCapture}>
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
  const press = (name: string, detail = 1) => fireEvent.click(screen.getByText(name), { detail })

  guard.noteMove()
  vi.advanceTimersByTime(400)
  guard.noteScroll()
  vi.setSystemTime(Date.now() - 3_600_000)
  vi.advanceTimersByTime(900)
  press("relay")
  press("relay", 0)
  press("name")
  press("name", 0)
  press("other")
  expect(onPress.mock.calls, "the keyboard always opens").toEqual([["name"], ["other"]])

  vi.advanceTimersByTime(100)
  guard.noteScroll()
  press("relay")
  expect(onPress).toHaveBeenLastCalledWith("relay")
})

it("keeps a card in place until its command has ended", () => {
  const guard = renderHook(useCardGuard).result.current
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
