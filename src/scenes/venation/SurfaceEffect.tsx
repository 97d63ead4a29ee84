/*
 * Chooses a background effect by its name and renders it while `useMayDraw` allows it. The name is
 * state: it is chosen on mount, and after that only the timer of the "cycle" mode changes it.
 */
import { type ComponentType, useEffect, useState } from "react"
import { decoration, useMayDraw } from "@/scenes/decoration"

interface EffectProps {
  collapsed?: boolean
}

const SURFACE_EFFECTS: Record<string, ComponentType<EffectProps>> = {
  venation: decoration<EffectProps>(() =>
    import("./VenationCanvas").then((module) => module.VenationCanvas),
  ),
}

const NAMES = Object.keys(SURFACE_EFFECTS)

interface SurfaceEffectProps extends EffectProps {
  effect?: string
  mode?: "static" | "random" | "cycle"
  intervalMs?: number
}

/** Draws behind what its parent holds. A name that isn't registered draws nothing. */
export function SurfaceEffect(props: SurfaceEffectProps) {
  const { effect, mode = "static", intervalMs = 60_000, ...effectProps } = props
  const [name, setName] = useState(() => chooseEffect(effect, mode))
  const mayDraw = useMayDraw()

  useEffect(() => {
    // With a single registered name there is nothing to change to, so no timer runs.
    if (mode !== "cycle" || NAMES.length < 2) return
    // A name that isn't registered has index -1, so the cycle goes on with the first one.
    const next = (name: string) => NAMES[(NAMES.indexOf(name) + 1) % NAMES.length] ?? name
    const timer = setInterval(() => setName(next), intervalMs)
    return () => clearInterval(timer)
  }, [mode, intervalMs])

  // Keeps inherited names such as "toString" from being taken for an effect.
  const Effect = Object.hasOwn(SURFACE_EFFECTS, name) ? SURFACE_EFFECTS[name] : undefined
  return Effect && mayDraw ? <Effect {...effectProps} /> : null
}

function chooseEffect(effect: string | undefined, mode: SurfaceEffectProps["mode"]): string {
  // A registered name wins even in "random" mode.
  if (effect !== undefined && NAMES.includes(effect)) return effect
  if (mode === "random") return NAMES[Math.floor(Math.random() * NAMES.length)] ?? ""
  return effect ?? NAMES[0] ?? ""
}
