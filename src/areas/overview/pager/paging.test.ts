import { act, renderHook } from "@testing-library/react"
import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { useAutoAdvance } from "./useAutoAdvance"
import { useScrollAim } from "./useScrollAim"

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it("ignores the pages that pass by on the way to the one it scrolls to", () => {
  const { current: aim } = renderHook(() => useScrollAim(vi.fn())).result
  expect(aim.settle(1)).toBe(true)
  aim.aim(3)
  expect([1, 2, 3, 2].map(aim.settle)).toEqual([false, false, true, true])
})

it("leaves the scroll to the grower's finger", () => {
  const onSettled = vi.fn()
  const { current: aim } = renderHook(() => useScrollAim(onSettled)).result
  aim.aim(3)
  aim.release()
  expect(aim.settle(1)).toBe(true)
  vi.advanceTimersByTime(5000)
  expect(onSettled).not.toHaveBeenCalled()
})

it("settles wherever an interrupted scroll has stopped", () => {
  const onSettled = vi.fn()
  const { current: aim } = renderHook(() => useScrollAim(onSettled)).result
  aim.aim(3)
  vi.advanceTimersByTime(1200)
  aim.end()
  expect(onSettled).toHaveBeenCalledTimes(1)
  expect(aim.settle(1)).toBe(true)
})

it("goes to the next page unless somebody is at the screen", () => {
  const onAdvance = vi.fn()
  const input = { count: 3, current: 2, enabled: true, onAdvance, isInUse: () => false }
  const { result, rerender } = renderHook(useAutoAdvance, { initialProps: input })
  vi.advanceTimersByTime(11_000)
  act(result.current.touch)
  vi.setSystemTime(Date.now() - 3_600_000)
  vi.advanceTimersByTime(11_000)
  expect(onAdvance).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1000)
  expect(onAdvance).toHaveBeenCalledExactlyOnceWith(0)

  const isInUse = vi.fn(() => true)
  rerender({ ...input, isInUse })
  vi.advanceTimersByTime(60_000)
  isInUse.mockReturnValue(false)
  vi.advanceTimersByTime(10_000)
  expect(onAdvance).toHaveBeenCalledTimes(1)

  for (const still of [{ enabled: false }, { count: 1, current: 0 }]) {
    rerender({ ...input, ...still })
    expect(result.current.running).toBe(false)
    vi.advanceTimersByTime(60_000)
  }
  expect(onAdvance).toHaveBeenCalledTimes(1)
})
