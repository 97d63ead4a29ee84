import { useState } from "react"
import { kvStorage } from "@/core/storage"

const KEY = "caldrimo-provisioning-guide"

export type GuideMode = "guided" | "fast"

export function useGuideMode() {
  const [mode, setMode] = useState<GuideMode>(() =>
    kvStorage.get(KEY) === "fast" ? "fast" : "guided",
  )
  function toggle() {
    const next = mode === "guided" ? "fast" : "guided"
    kvStorage.set(KEY, JSON.stringify(next))
    setMode(next)
  }
  return { mode, toggle }
}
