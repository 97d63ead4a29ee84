import type { PluginListenerHandle } from "@capacitor/core"
import { Network } from "@capacitor/network"
import { useEffect, useState } from "react"
import { hasNetwork, isNativeRuntime } from "./platform"

const ONLINE_SETTLE_MS = 2000

interface OnlineStatus {
  isOnline: boolean
  /** Follows only changes that last two seconds, so that short drops go unnoticed. */
  isOnlineStable: boolean
}

export function useOnlineStatus(): OnlineStatus {
  const [status, setStatus] = useState<OnlineStatus>(() => {
    const online = hasNetwork()
    return { isOnline: online, isOnlineStable: online }
  })

  useEffect(() => {
    let mounted = true
    let settle: ReturnType<typeof setTimeout> | undefined
    let handle: PluginListenerHandle | undefined

    function change(isOnline: boolean) {
      if (!mounted) return
      setStatus((previous) => ({ ...previous, isOnline }))
      clearTimeout(settle)
      settle = setTimeout(
        () => setStatus((previous) => ({ ...previous, isOnlineStable: isOnline })),
        ONLINE_SETTLE_MS,
      )
    }
    const online = () => change(true)
    const offline = () => change(false)

    async function followPlugin() {
      const { connected } = await Network.getStatus()
      if (!mounted) return
      setStatus({ isOnline: connected, isOnlineStable: connected })
      handle = await Network.addListener("networkStatusChange", (event) => change(event.connected))
      if (!mounted) await handle.remove()
    }

    if (isNativeRuntime()) followPlugin().catch(() => {})
    window.addEventListener("online", online)
    window.addEventListener("offline", offline)
    return () => {
      mounted = false
      clearTimeout(settle)
      window.removeEventListener("online", online)
      window.removeEventListener("offline", offline)
      handle?.remove().catch(() => {})
    }
  }, [])

  return status
}
