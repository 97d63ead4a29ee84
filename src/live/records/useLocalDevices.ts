import { replaceEqualDeep } from "@tanstack/react-query"
import { useCallback, useEffect, useRef, useState } from "react"
import type { DeviceRecord } from "@/core/deviceApi"
import { useAppForeground, useOnlineStatus } from "@/core/platform"
import { ownerKeyOfUser, useAuthStore } from "@/core/session"
import { getAreasRepositories, useAreasStatusStore } from "@/places/runtime"
import { fetchTenantDevices } from "./fetchTenantDevices"
import {
  type DeviceRepositories,
  type LocalDevice,
  readLocalDevices,
  syncDevices,
} from "./syncDevices"

export interface LocalDevicesSource {
  getRepos: () => Promise<DeviceRepositories | null>
  fetchRemote: () => Promise<DeviceRecord[]>
}

const SYNC_EVERY_MS = 8000
const signedInOwner = () => ownerKeyOfUser(useAuthStore.getState().user)
const SERVICE: LocalDevicesSource = {
  getRepos: getAreasRepositories,
  fetchRemote: fetchTenantDevices,
}

/** Keeps the user's device cache in step with the service and gives it with each device's area. */
export function useLocalDevices({ getRepos, fetchRemote }: LocalDevicesSource = SERVICE) {
  const [devices, setDevices] = useState<LocalDevice[]>([])
  const [isLoaded, setIsLoaded] = useState(false)
  const [cycle, setCycle] = useState(0)
  const running = useRef<Promise<void> | null>(null)
  const areasStatus = useAreasStatusStore((state) => state.status.kind)
  const foreground = useAppForeground()
  const { isOnline } = useOnlineStatus()
  const online = useRef(isOnline)
  online.current = isOnline

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new cycle or status starts afresh
  useEffect(() => {
    if (!foreground) return
    let stopped = false

    async function reconcile(repos: DeviceRepositories, owner: string | null): Promise<void> {
      const remote = await fetchRemote()
      // The next user's list must not clear the areas of the one who just signed out.
      if (signedInOwner() === owner) await syncDevices(repos, remote)
    }

    async function pass(): Promise<void> {
      setIsLoaded(false)
      const owner = signedInOwner()
      const repos = await getRepos()
      if (repos && online.current) await reconcile(repos, owner).catch(() => undefined)
      const published = repos ? await readLocalDevices(repos) : []
      if (stopped) return
      setDevices((previous) => replaceEqualDeep(previous, published))
      setIsLoaded(repos !== null)
    }

    async function start(): Promise<void> {
      if (running.current || stopped) return
      running.current = pass().catch(() => undefined)
      await running.current
      running.current = null
    }

    // The database often opens during the first pass: waiting for the next tick instead would
    // leave every area without devices for its first eight seconds.
    void Promise.resolve(running.current).then(start)
    const timer = setInterval(start, SYNC_EVERY_MS)
    return () => {
      stopped = true
      clearInterval(timer)
    }
  }, [foreground, areasStatus, getRepos, fetchRemote, cycle])

  const recargar = useCallback(() => setCycle((count) => count + 1), [])
  return { devices, recargar, isLoaded }
}
