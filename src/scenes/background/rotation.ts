/*
 * Two hooks step through a list on an interval. Each begins at a random entry and counts upward
 * without wrapping; the remainder taken at lookup brings the count back into the list, and an
 * empty list yields the fallback string. The scene hook also derives an opacity, which has to
 * reach 0 before the key changes.
 */
import { useEffect, useState } from "react"
import { useMediaQuery } from "@/core/platform"

interface SceneRotation {
  enabled: boolean
  keys: string[]
  intervalMs: number
  baseOpacity: number
  fadeMs?: number
}

const randomBelow = (count: number) => Math.floor(Math.random() * count)

/** The scene fades out, the next one takes its place unseen and fades in. */
export function useSceneRotation(rotation: SceneRotation) {
  const { enabled, keys, intervalMs, baseOpacity, fadeMs = 2500 } = rotation
  const isStill = useMediaQuery("(prefers-reduced-motion: reduce)")
  const [start] = useState(() => ({ index: randomBelow(keys.length), tick: randomBelow(100_000) }))
  const [turns, setTurns] = useState(0)
  const [isFaded, setFaded] = useState(false)
  const isRotating = enabled && keys.length > 1 && !isStill

  useEffect(() => {
    if (!isRotating) return
    let fading: ReturnType<typeof setTimeout>
    const timer = setInterval(() => {
      setFaded(true)
      // With an interval of 10000 and a fade of 2500, the scene darkens at 10000 and is swapped at
      // 12500. `fadeMs` must stay below `intervalMs`, because only the latest timeout is kept for
      // the cleanup.
      fading = setTimeout(() => {
        setTurns((turns) => turns + 1)
        setFaded(false)
      }, fadeMs)
    }, intervalMs)
    return () => {
      clearInterval(timer)
      clearTimeout(fading)
      // Without this, a rotation stopped in mid-fade would leave the scene at opacity 0.
      setFaded(false)
    }
  }, [isRotating, intervalMs, fadeMs])

  return {
    activeKey: keys[(start.index + turns) % keys.length] ?? "",
    tick: start.tick + turns,
    opacity: isFaded ? 0 : baseOpacity,
  }
}

export function useThemeRotation(names: string[], intervalMs: number, enabled: boolean): string {
  const [index, setIndex] = useState(() => randomBelow(names.length))
  const isRotating = enabled && names.length > 1

  useEffect(() => {
    if (!isRotating) return
    const timer = setInterval(() => setIndex((index) => index + 1), intervalMs)
    return () => clearInterval(timer)
  }, [isRotating, intervalMs])

  return names[index % names.length] ?? "green"
}
