/*
 * Shows one avatar picture at a time: the still one while animation is off, and a random one at
 * once and then each minute while it is on. The pictures left in the round sit in a ref, so a
 * render neither refills nor reorders them.
 */
import { useEffect, useRef, useState } from "react"
import { publicFile } from "@/core/config"

const FRAMES = [
  "01-static",
  "02-peek",
  "03-peek-wave",
  "04-idle",
  "05-curious",
  "06-sleepy",
  "07-excited",
  "08-hide",
  "09-siesta-pop",
  "11-laughing",
  "12-dancing",
  "14-headbang",
]
const AVATAR_FRAMES = FRAMES.map((name) => publicFile(`/ai-assistant/sage/${name}.svg`))
const STILL = AVATAR_FRAMES[0]!

const AVATAR_FRAME_INTERVAL_MS = 60_000

/** Every picture shows once before any comes again. */
export function useAvatarRotation(animated: boolean): { src: string; key: number } {
  const [frame, setFrame] = useState({ src: STILL, key: 0 })
  const bag = useRef<string[]>([])
  useEffect(() => {
    if (!animated) return
    const draw = () => {
      if (bag.current.length === 0) bag.current = [...AVATAR_FRAMES]
      const [src = STILL] = bag.current.splice(Math.floor(Math.random() * bag.current.length), 1)
      // The key goes up with each draw, so it changes even when a new round opens with the picture
      // that closed the last one.
      setFrame(({ key }) => ({ src, key: key + 1 }))
    }
    draw()
    const timer = setInterval(draw, AVATAR_FRAME_INTERVAL_MS)
    return () => {
      clearInterval(timer)
      // The still picture keeps the old key, and the rest of the round stays in the ref for the
      // next start.
      setFrame(({ key }) => ({ src: STILL, key }))
    }
  }, [animated])
  return frame
}
