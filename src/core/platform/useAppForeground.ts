import { App } from "@capacitor/app"
import type { PluginListenerHandle } from "@capacitor/core"
import { useEffect, useState } from "react"
import { isNativeRuntime } from "./platform"

export function useAppForeground(): boolean {
  const [active, setActive] = useState(true)

  useEffect(() => {
    if (!isNativeRuntime()) return
    let mounted = true
    let handle: PluginListenerHandle | undefined

    async function follow() {
      handle = await App.addListener("appStateChange", ({ isActive }) => setActive(isActive))
      if (!mounted) await handle.remove()
    }
    follow().catch(() => {})
    return () => {
      mounted = false
      handle?.remove().catch(() => {})
    }
  }, [])

  return active
}
