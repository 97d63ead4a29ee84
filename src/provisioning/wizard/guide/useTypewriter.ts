import { useEffect, useState } from "react"
import { useMediaQuery } from "@/core/platform"
import { useAnimationsAllowed } from "@/core/preferences"
import { advanceTypewriter, UNTYPED } from "../model/typewriter"

interface TypewriterOptions {
  text: string
  enabled: boolean
  speedMs?: number
  delayMs?: number
}

export function useTypewriter({ text, enabled, speedMs = 16, delayMs = 100 }: TypewriterOptions) {
  const animated = useAnimationsAllowed()
  const still = useMediaQuery("(prefers-reduced-motion: reduce)")
  const types = enabled && animated && !still
  const [typed, setTyped] = useState({ text: "", shown: 0 })

  useEffect(() => {
    let typing = UNTYPED
    let frame = requestAnimationFrame(function next(now) {
      if (!types) return setTyped({ text, shown: text.length })
      typing = advanceTypewriter(typing, now, { length: text.length, speedMs, delayMs })
      setTyped({ text, shown: typing.shown })
      if (typing.shown < text.length) frame = requestAnimationFrame(next)
    })
    return () => cancelAnimationFrame(frame)
  }, [text, types, speedMs, delayMs])

  // Until its first frame, a new text must not be cut where the last one stood.
  const shown = typed.text === text ? typed.shown : 0
  return { displayedText: text.slice(0, shown), isComplete: shown >= text.length }
}
