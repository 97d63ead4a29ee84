import { replaceEqualDeep } from "@tanstack/react-query"
import { useCallback, useEffect, useMemo, useRef, useState } from "react"
import {
  type DeviceList,
  deviceKey,
  deviceListQuery,
  readDeviceList,
  toDeviceList,
} from "@/core/deviceApi"
import { useAppForeground, useOnlineStatus } from "@/core/platform"
import { appQueryClient, readOf } from "@/core/reads"
import { ownerKeyOfUser, useAuthStore } from "@/core/session"
import { getAreasRepositories, useAreasStatusStore } from "@/places/runtime"
import { formerPlacesOf } from "./formerPlaces"
import {
  type DeviceRepositories,
  type LocalDevice,
  readLocalDevices,
  syncDevices,
} from "./syncDevices"

export interface LocalDevicesSource {
  getRepos: () => Promise<DeviceRepositories | null>
  fetchRemote: () => Promise<DeviceList>
  /** The list as some screen last read it, perhaps before the app was closed. */
  readStored: () => DeviceList | null
}

interface Published {
  /** None while nobody has told which devices there are. */
  devices: LocalDevice[] | undefined
  error: unknown
}

const SYNC_EVERY_MS = 8000
/** What the service said longer ago than this tells nothing about the present. */
const CURRENT_MS = 30_000
const NO_DEVICES: LocalDevice[] = []
const NOTHING: Published = { devices: undefined, error: null }

const signedInOwner = () => ownerKeyOfUser(useAuthStore.getState().user)
const SERVICE: LocalDevicesSource = {
  getRepos: getAreasRepositories,
  fetchRemote: readDeviceList,
  readStored: () => toDeviceList(appQueryClient.getQueryData(deviceListQuery.queryKey)),
}

/** When the devices of an open database were last those of the service. */
const syncedAt = new WeakMap<DeviceRepositories["devices"], number>()

/** Gives the areas their devices at once, before the service has answered. */
async function fillFromStored({ devices }: DeviceRepositories, stored: DeviceList | null) {
  if (!stored || (await devices.listAll()).length > 0) return
  await devices.upsertManyMeta(
    stored.devices.map((meta) => ({ uuid: deviceKey(meta), name: meta.name, meta })),
  )
}

/**
 * Keeps the user's device cache in step with the service and gives it with each device's area.
 * While the service doesn't answer, nobody knows whether a device is online: its status is then
 * "unknown".
 */
export function useLocalDevices({
  getRepos,
  fetchRemote,
  readStored,
}: LocalDevicesSource = SERVICE) {
  const [published, setPublished] = useState(NOTHING)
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
    let failure: unknown = null

    async function reconcile(repos: DeviceRepositories, owner: string | null): Promise<void> {
      if (!online.current) throw new Error("Offline")
      const remote = await fetchRemote()
      // The next user's list must not clear the areas of the one who just signed out.
      if (!owner || signedInOwner() !== owner) return
      await syncDevices(repos, remote, formerPlacesOf(owner))
      syncedAt.set(repos.devices, Date.now())
    }

    async function publish(repos: DeviceRepositories): Promise<void> {
      const listed = await readLocalDevices(repos)
      if (stopped) return
      const lastSync = syncedAt.get(repos.devices)
      const isCurrent = lastSync !== undefined && Date.now() - lastSync < CURRENT_MS
      const isKnown = listed.length > 0 || lastSync !== undefined || readStored() !== null
      const devices = isCurrent ? listed : listed.map((one) => ({ ...one, status: "unknown" }))
      setPublished((previous) => ({
        devices: isKnown ? replaceEqualDeep(previous.devices, devices) : undefined,
        error: isCurrent ? null : failure,
      }))
    }

    async function publishKnown(repos: DeviceRepositories): Promise<void> {
      await fillFromStored(repos, readStored())
      await publish(repos)
    }

    async function pass(): Promise<void> {
      setIsLoaded(false)
      const owner = signedInOwner()
      const repos = await getRepos()
      if (!repos) {
        if (!stopped) setPublished(NOTHING)
        return
      }
      await publishKnown(repos)
      try {
        await reconcile(repos, owner)
        failure = null
      } catch (error) {
        failure = error
      }
      await publish(repos)
      if (!stopped) setIsLoaded(true)
    }

    async function start(): Promise<void> {
      if (stopped) return
      if (running.current) {
        // While an answer is slow to come, what was known before grows old.
        const repos = await getRepos()
        if (repos) await publishKnown(repos).catch(() => undefined)
        return
      }
      running.current = pass().catch(() => undefined)
      await running.current
      running.current = null
    }

    // The database often opens during the first pass. What it knows is shown at once, however slow
    // the answer that this pass waits for; the next pass then follows it without waiting for a tick.
    const earlier = running.current
    void start()
    void earlier?.then(start)
    const timer = setInterval(start, SYNC_EVERY_MS)
    return () => {
      stopped = true
      clearInterval(timer)
    }
  }, [foreground, areasStatus, getRepos, fetchRemote, readStored, cycle])

  const recargar = useCallback(() => setCycle((count) => count + 1), [])
  const { devices, error } = published
  const read = useMemo(
    () => readOf({ data: devices, error, refetch: recargar }),
    [devices, error, recargar],
  )
  return { devices: devices ?? NO_DEVICES, read, recargar, isLoaded }
}
