import { useMediaQuery } from "@/core/platform"
import { useAnimationsAllowed } from "@/core/preferences"

/** True when neither the grower nor the system asks for less motion. */
export function useMotionAllowed(): boolean {
  const allowed = useAnimationsAllowed()
  const reduced = useMediaQuery("(prefers-reduced-motion: reduce)")
  return allowed && !reduced
}
