import { useEffect, useRef, useState } from "react"
import { isAtRest, type Spring, type SpringPreset, stepSpring } from "./model/spring"

const LONGEST_RUN_MS = 30_000
const FRAMES_PER_UPDATE = 3

/** Follows a live reading smoothly; without one it is 0. */
export function useSpringValue(
  reading: number | undefined,
  preset: SpringPreset = "normal",
): number {
  const value = reading ?? 0
  const enabled = reading !== undefined
  const [shown, setShown] = useState(value)
  const spring = useRef<Spring & { target: number | undefined }>({
    position: value,
    velocity: 0,
    target: undefined,
  })

  useEffect(() => {
    const { current } = spring
    function rest(at: number) {
      Object.assign(current, { position: at, velocity: 0 })
      setShown(at)
    }
    if (!enabled || current.target === undefined) {
      // Back to "no value yet": the next reading shows at once instead of climbing from 0.
      current.target = enabled ? value : undefined
      rest(value)
      return
    }
    current.target = value
    const started = performance.now()
    let last = started
    let frames = 0
    let pending = requestAnimationFrame(function frame(now) {
      Object.assign(current, stepSpring(current, value, preset, (now - last) / 1000))
      last = now
      if (isAtRest(current, value) || now - started > LONGEST_RUN_MS) {
        rest(value)
        return
      }
      frames += 1
      if (frames % FRAMES_PER_UPDATE === 0) setShown(current.position)
      pending = requestAnimationFrame(frame)
    })
    return () => cancelAnimationFrame(pending)
  }, [value, preset, enabled])

  return shown
}
