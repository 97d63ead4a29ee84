import { App } from "@capacitor/app"
import { useEffect, useState } from "react"
import { isNativeRuntime } from "./platform"

/** Calls whenever the phone's app leaves the front or comes back to it; gives what ends it. */
export function followForeground(listener: (isForeground: boolean) => void): () => void {
  if (!isNativeRuntime()) return () => undefined
  const listening = App.addListener("appStateChange", ({ isActive }) => listener(isActive))
  listening.catch(() => undefined)
  return () => void listening.then((handle) => handle.remove()).catch(() => undefined)
}

export function useAppForeground(): boolean {
  const [isForeground, setForeground] = useState(true)
  useEffect(() => followForeground(setForeground), [])
  return isForeground
}
