import { replaceEqualDeep } from "@tanstack/react-query"
import { create } from "zustand"
import { ageOf } from "@/core/clock"
import {
  type DeviceList,
  deviceKey,
  deviceListQuery,
  readDeviceList,
  toDeviceList,
} from "@/core/deviceApi"
import { followForeground, hasNetwork } from "@/core/platform"
import { appQueryClient } from "@/core/reads"
import { onUserChange, ownerKeyOfUser, useAuthStore } from "@/core/session"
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

interface LocalDevicesState {
  /** None while nobody has told which devices there are. */
  devices: LocalDevice[] | undefined
  error: unknown
  /** False while the service is being asked. */
  isLoaded: boolean
}

/** From one reason to start afresh to the next; what an ended one still learns is dropped. */
interface Cycle {
  hasEnded: boolean
  failure: unknown
}

const SYNC_EVERY_MS = 8000
/** What the service said longer ago than this tells nothing about the present. */
const CURRENT_MS = 30_000
const NOTHING: LocalDevicesState = { devices: undefined, error: null, isLoaded: false }

const signedInOwner = () => ownerKeyOfUser(useAuthStore.getState().user)
const SERVICE: LocalDevicesSource = {
  getRepos: getAreasRepositories,
  fetchRemote: readDeviceList,
  readStored: () => toDeviceList(appQueryClient.getQueryData(deviceListQuery.queryKey)),
}

/** Gives the areas their devices at once, before the service has answered. */
async function fillFromStored({ devices }: DeviceRepositories, stored: DeviceList | null) {
  if (!stored || (await devices.listAll()).length > 0) return
  await devices.upsertManyMeta(
    stored.devices.map((meta) => ({ uuid: deviceKey(meta), name: meta.name, meta })),
  )
}

export type DeviceLoop = ReturnType<typeof createDeviceLoop>

/**
 * Keeps the user's device cache in step with the service for as long as somebody reads it. While
 * the service doesn't answer, nobody knows whether a device is online: its status is then "unknown".
 */
export function createDeviceLoop({ getRepos, fetchRemote, readStored }: LocalDevicesSource) {
  const useStore = create(() => NOTHING)
  /** When the devices of an open database were last those of the service. */
  const syncedAt = new WeakMap<DeviceRepositories["devices"], number>()
  let cycle: Cycle = { hasEnded: true, failure: null }
  let running: Promise<void> | null = null
  let timer: ReturnType<typeof setInterval> | undefined
  let forgetting: ReturnType<typeof setTimeout> | undefined
  let readers = 0
  let isForeground = true
  let stopFollowing = () => {}

  async function reconcile(repos: DeviceRepositories, owner: string | null): Promise<void> {
    if (!hasNetwork()) throw new Error("Offline")
    const remote = await fetchRemote()
    // The next user's list must not clear the areas of the one who just signed out.
    if (!owner || signedInOwner() !== owner) return
    await syncDevices(repos, remote, formerPlacesOf(owner))
    syncedAt.set(repos.devices, Date.now())
  }

  async function publish(own: Cycle, repos: DeviceRepositories): Promise<void> {
    const listed = await readLocalDevices(repos)
    if (own.hasEnded) return
    const lastSync = syncedAt.get(repos.devices)
    const isCurrent = lastSync !== undefined && ageOf(lastSync, Date.now()) < CURRENT_MS
    const isKnown = listed.length > 0 || lastSync !== undefined || readStored() !== null
    const devices = isCurrent ? listed : listed.map((one) => ({ ...one, status: "unknown" }))
    useStore.setState((previous) => ({
      devices: isKnown ? replaceEqualDeep(previous.devices, devices) : undefined,
      error: isCurrent ? null : own.failure,
    }))
  }

  async function publishKnown(own: Cycle, repos: DeviceRepositories): Promise<void> {
    await fillFromStored(repos, readStored())
    await publish(own, repos)
  }

  async function pass(own: Cycle): Promise<void> {
    useStore.setState({ isLoaded: false })
    const owner = signedInOwner()
    const repos = await getRepos()
    if (!repos) {
      if (!own.hasEnded) useStore.setState(NOTHING)
      return
    }
    await publishKnown(own, repos)
    try {
      await reconcile(repos, owner)
      own.failure = null
    } catch (error) {
      own.failure = error
    }
    await publish(own, repos)
    if (!own.hasEnded) useStore.setState({ isLoaded: true })
  }

  async function run(own: Cycle): Promise<void> {
    if (own.hasEnded) return
    if (running) {
      // While an answer is slow to come, what was known before grows old.
      const repos = await getRepos()
      if (repos) await publishKnown(own, repos).catch(() => undefined)
      return
    }
    running = pass(own).catch(() => undefined)
    await running
    running = null
  }

  function end(): void {
    cycle.hasEnded = true
    clearInterval(timer)
  }

  function startAfresh(): void {
    end()
    if (readers === 0 || !isForeground) return
    const own: Cycle = { hasEnded: false, failure: null }
    cycle = own
    // The database often opens during the first pass. What it knows is shown at once, however slow
    // the answer that this pass waits for; the next pass then follows it without waiting for a tick.
    const earlier = running
    void run(own)
    void earlier?.then(() => run(own))
    // Unseen pages would only keep the database from the one in use.
    timer = setInterval(() => document.hidden || run(own), SYNC_EVERY_MS)
  }

  function leave(): void {
    readers -= 1
    if (readers > 0) return
    end()
    stopFollowing()
    // The next screen shows them at once, but nobody later may take them for present.
    forgetting = setTimeout(() => useStore.setState(NOTHING), CURRENT_MS)
  }

  onUserChange(() => {
    end()
    useStore.setState(NOTHING)
    // The areas follow the session as well: only then are those of the last user closed.
    queueMicrotask(startAfresh)
  })

  return {
    useStore,
    startAfresh,
    /** Keeps the loop running until the answer is called. */
    join(): () => void {
      readers += 1
      if (readers > 1) return leave
      clearTimeout(forgetting)
      // Nobody listened since the last reader left, perhaps while the app was in the background.
      isForeground = true
      const stopForeground = followForeground((now) => {
        isForeground = now
        startAfresh()
      })
      const readWhenSeen = () => void (document.hidden || run(cycle))
      document.addEventListener("visibilitychange", readWhenSeen)
      // Another status means another database.
      const stopStatus = useAreasStatusStore.subscribe(startAfresh)
      stopFollowing = () => {
        stopForeground()
        document.removeEventListener("visibilitychange", readWhenSeen)
        stopStatus()
      }
      startAfresh()
      return leave
    },
  }
}

export const deviceLoop = createDeviceLoop(SERVICE)
