import { useEffect } from "react"
import { useAnimationsAllowed } from "./ownPreferences"

export function MotionAttribute() {
  const allowed = useAnimationsAllowed()

  useEffect(() => {
    document.documentElement.dataset.caldrimoMotion = allowed ? "full" : "reduced"
  }, [allowed])

  return null
}
