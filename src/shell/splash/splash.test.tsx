/*
 * Checks that the splash ends without a drawing context, and that its nodes are laid out,
 * coloured, lit and wrapped as expected. The node tests call the model directly and need no
 * canvas.
 */
import { act, render } from "@testing-library/react"
import { afterEach, expect, it, vi } from "vitest"
import {
  createSplashNodes,
  moveSplashNodes,
  splashPaletteAt,
  sweepPointer,
} from "./model/splashNodes"
import { SplashScreen } from "./SplashScreen"

// Runs after a failed test too, so fake timers don't reach the next one.
afterEach(() => void vi.useRealTimers())

it("ends even where the host can't draw", () => {
  vi.useFakeTimers()
  vi.spyOn(HTMLCanvasElement.prototype, "getContext").mockReturnValue(null)
  const onDone = vi.fn()
  render(<SplashScreen onDone={onDone} />)
  act(() => vi.advanceTimersByTime(590))
  expect(onDone).not.toHaveBeenCalled()
  act(() => vi.runAllTimers())
  // Leaving `act` flushes effects, which may set new timers; the second run reaches those.
  act(() => vi.runAllTimers())
  expect(onDone).toHaveBeenCalledOnce()
})

it("places its nodes on a spiral with some live ones", () => {
  const nodes = createSplashNodes()
  expect(nodes).toHaveLength(58)
  expect(createSplashNodes(0.1)).toHaveLength(14)
  expect(nodes.flatMap(({ live }, i) => (live ? [i] : []))).toEqual([3, 20, 37, 54])
  expect(splashPaletteAt(0.25)).toEqual([253, 114, 77])
  expect(splashPaletteAt(2)).toEqual([242, 58, 87])
})

it("lights up nodes near the pointer and brings stray ones back", () => {
  const [near, stray] = createSplashNodes()
  Object.assign(near!, { x: 0.5, y: 0.5 })
  Object.assign(stray!, { x: 1.2, y: 0.5 })
  // Halfway through the sweep the pointer is at 0.5, 0.44 with full energy, close to the first
  // node.
  const ptr = sweepPointer(1400, 2800)
  const frame = { w: 100, h: 100, ptr, energy: 1, dt: 16, time: 0, prefersReduced: false }
  moveSplashNodes([near!, stray!], frame)
  expect(near!.glow).toBeGreaterThan(0.2)
  expect(stray!.x).toBeCloseTo(0.04, 1)
  expect(stray!.glow).toBe(0)
})
