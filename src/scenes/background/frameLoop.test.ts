import { beforeEach, expect, it, onTestFinished, vi } from "vitest"
import { runFrameLoop } from "./frameLoop"

let frames = new Map<number, FrameRequestCallback>()
let resized = () => {}
let size = { width: 300, height: 200 }

beforeEach(() => {
  frames = new Map()
  size = { width: 300, height: 200 }
  let id = 0
  vi.stubGlobal("requestAnimationFrame", (callback: FrameRequestCallback) => {
    frames.set(++id, callback)
    return id
  })
  vi.stubGlobal("cancelAnimationFrame", (id: number) => frames.delete(id))
  vi.stubGlobal(
    "ResizeObserver",
    class {
      constructor(callback: () => void) {
        resized = callback
      }
      observe() {}
      disconnect() {}
    },
  )
})

function start(options: { hasContext?: boolean; frameSkip?: number } = {}) {
  const { hasContext = true, frameSkip } = options
  const parent = document.createElement("div")
  const canvas = document.createElement("canvas")
  parent.getBoundingClientRect = () => size as DOMRect
  const pen = { setTransform() {}, clearRect() {} }
  canvas.getContext = (() => (hasContext ? pen : null)) as typeof canvas.getContext
  const draw = vi.fn()
  const stop = runFrameLoop(canvas, parent, draw, { frameSkip })
  onTestFinished(stop)
  return { draw, stop }
}

function nextFrame() {
  const due = [...frames.values()]
  frames.clear()
  for (const callback of due) callback(1000)
}

const resizeTo = (width: number, height: number) => {
  size = { width, height }
  resized()
}

it("keeps one frame pending, however often the parent changes its size", () => {
  const { draw, stop } = start()
  for (let width = 301; width < 320; width++) resizeTo(width, 200)
  expect(frames.size).toBe(1)
  nextFrame()
  expect(draw).toHaveBeenCalledExactlyOnceWith(expect.anything(), 1, 319, 200)
  stop()
  expect(frames.size).toBe(0)
})

it("asks for no frame while there is nothing to draw on", () => {
  const { draw } = start()
  resizeTo(300, 0)
  expect(frames.size).toBe(0)
  resizeTo(300, 100)
  nextFrame()
  expect(draw).toHaveBeenCalledOnce()

  const blank = start({ hasContext: false })
  frames.clear()
  nextFrame()
  expect(blank.draw).not.toHaveBeenCalled()
})

it("rests between frames, but never leaves a resized canvas empty", () => {
  const { draw } = start({ frameSkip: 3 })
  nextFrame()
  expect(frames.size).toBe(0)
  resizeTo(400, 200)
  nextFrame()
  expect(draw).toHaveBeenCalledTimes(2)
})
