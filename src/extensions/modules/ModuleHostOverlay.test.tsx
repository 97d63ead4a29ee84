/*
 * Checks, on fake timers, that a module whose first mount never settled can be opened again once
 * the overlay stops waiting for it.
 */
import { act, render } from "@testing-library/react"
import { afterEach, expect, it, vi } from "vitest"
import { ModuleHostOverlay } from "./ModuleHostOverlay"

const mountModule = vi.hoisted(() => vi.fn())
vi.mock("@/extensions/moduleHost", () => ({ CROP_MODULE: "ombricrop", mountModule }))

afterEach(() => vi.useRealTimers())

const open = () => render(<ModuleHostOverlay slug="notes" channel="stable" onClose={() => {}} />)

it("opens a module again that was closed while it hung", async () => {
  vi.useFakeTimers()
  mountModule.mockReturnValueOnce(new Promise(() => {}))
  const first = open()
  await act(() => vi.advanceTimersByTimeAsync(0))
  first.unmount()

  mountModule.mockResolvedValue({ unmount: async () => {} })
  const second = open()
  await act(() => vi.advanceTimersByTimeAsync(1000))
  expect(mountModule).toHaveBeenCalledTimes(1)
  // The first overlay's cleanup gave its hanging mount 15 seconds. 1000 + 15,000 ms passes that
  // limit, so the second mount may begin.
  await act(() => vi.advanceTimersByTimeAsync(15_000))
  expect(mountModule).toHaveBeenCalledTimes(2)
  expect(second.queryByRole("status")).toBeNull()
})
