import { useCallback, useEffect, useRef, useState } from "react"
import { isNativeRuntime } from "@/core/platform"
import { kvStorage } from "@/core/storage"
import type { RealtimeMessage } from "@/live/realtime"

type Listener = (message: RealtimeMessage) => void
type ChannelMessage = { type: "ws-message"; payload: RealtimeMessage } | { type: "leader-resigned" }

function openChannel(name: string): BroadcastChannel | null {
  try {
    return new BroadcastChannel(name)
  } catch {
    return null
  }
}

// Only a page with a secure address has them.
const locks: LockManager | undefined = globalThis.navigator?.locks

/** Lets one of the tabs that show a device hold its connection and feed the others. */
export function useSocketLeader(deviceId: string) {
  const [isPrimary, setIsPrimary] = useState(false)
  const [tabId] = useState(() => `tab-${Math.random().toString(36).slice(2)}`)
  const listeners = useRef(new Set<Listener>())
  const channel = useRef<BroadcastChannel | null>(null)

  useEffect(() => {
    if (!deviceId) return
    const current = isNativeRuntime() ? null : openChannel(`ws-broadcast-${deviceId}`)
    if (!current) {
      setIsPrimary(true)
      return () => setIsPrimary(false)
    }
    channel.current = current
    const key = `ws-leader-${deviceId}`
    const isLeader = () => kvStorage.getRaw(key) === tabId
    const stay = new AbortController()
    const { signal } = stay
    const stayEnds = new Promise<void>((end) => signal.addEventListener("abort", () => end()))
    // Before the key is written: whoever reads it there finds the lock taken.
    void locks?.request(tabId, () => stayEnds)
    let awaited: string | null = null

    function takeLead(): void {
      if (document.hidden || isLeader()) return
      const leader = kvStorage.getRaw(key)
      if (leader) {
        succeed(leader)
        return
      }
      kvStorage.setRaw(key, tabId)
      setIsPrimary(true)
    }
    /** A tab that crashed leaves its key behind, but not its lock. */
    function succeed(leader: string): void {
      if (leader === awaited) return
      awaited = leader
      const takeOver = () => {
        awaited = null
        if (kvStorage.getRaw(key) === leader) kvStorage.remove(key)
        takeLead()
      }
      // The wait fails when this dashboard closes first.
      locks?.request(leader, { signal }, takeOver).catch(() => undefined)
    }
    function resign(): void {
      setIsPrimary(false)
      if (!isLeader()) return
      kvStorage.remove(key)
      current?.postMessage({ type: "leader-resigned" } satisfies ChannelMessage)
    }
    const followVisibility = () => (document.hidden ? resign() : takeLead())

    current.onmessage = ({ data }: MessageEvent<ChannelMessage>) => {
      if (data.type === "leader-resigned") takeLead()
      else if (!isLeader()) for (const listener of listeners.current) listener(data.payload)
    }
    takeLead()
    // Browsers drop the message of a page that is going away, but they report its key's removal.
    const followKey = (event: StorageEvent) => {
      if (event.key === key && event.newValue === null) takeLead()
    }
    window.addEventListener("storage", followKey)
    // A page that is closed or reloaded never gets to clean up, and its key would stay for good.
    window.addEventListener("pagehide", resign)
    window.addEventListener("pageshow", takeLead)
    document.addEventListener("visibilitychange", followVisibility)
    return () => {
      window.removeEventListener("storage", followKey)
      window.removeEventListener("pagehide", resign)
      window.removeEventListener("pageshow", takeLead)
      document.removeEventListener("visibilitychange", followVisibility)
      resign()
      stay.abort()
      current.close()
      channel.current = null
    }
  }, [deviceId, tabId])

  const broadcast = useCallback((payload: RealtimeMessage) => {
    channel.current?.postMessage({ type: "ws-message", payload } satisfies ChannelMessage)
  }, [])
  const onMessage = useCallback((listener: Listener) => {
    listeners.current.add(listener)
    return () => {
      listeners.current.delete(listener)
    }
  }, [])

  return { isPrimary, broadcast, onMessage }
}
