import { act, cleanup, renderHook, waitFor } from "@testing-library/react"
import { afterEach, beforeEach, expect, it, vi } from "vitest"
import type { DeviceRecord } from "@/core/deviceApi"
import { type AuthUser, useAuthStore } from "@/core/session"
import { openTestDatabase } from "@/core/sqlite/testing"
import { createAreasRepositories } from "@/places/database"
import { type AreasRepositories, useAreasStatusStore } from "@/places/runtime"
import { createDeviceLoop, type LocalDevicesSource } from "./deviceLoop"
import { useLocalDevices } from "./useLocalDevices"

const phone = vi.hoisted(() => ({ tell: (_isForeground: boolean) => {} }))
vi.mock("@/core/platform", async (importOriginal) => ({
  ...(await importOriginal<object>()),
  followForeground(listener: typeof phone.tell) {
    phone.tell = listener
    return () => {}
  },
}))

const listOf = (...devices: DeviceRecord[]) => ({ devices, isWhole: true })
const readStored = () => null

const device = { id: "u1", device_id: "m1", name: "Tent", status: "online" } as DeviceRecord

async function openAreas() {
  const repos = await createAreasRepositories(openTestDatabase(), {
    uuid: () => crypto.randomUUID(),
    now: () => new Date().toISOString(),
  })
  const room = await repos.rooms.createRoom({ name: "Ground floor", mode: "2d" })
  await repos.rooms.assignDevice(room.id, "u1")
  return { repos, room }
}

function read(source: LocalDevicesSource) {
  const loop = createDeviceLoop(source)
  return renderHook(() => useLocalDevices(loop))
}

const signIn = (id: string) =>
  useAuthStore.getState().setAuth({ id, tenant_id: "t1" } as AuthUser, "token")

beforeEach(() => {
  signIn("grower")
  useAreasStatusStore.getState().set({ kind: "closed" })
})
afterEach(() => {
  cleanup()
  vi.useRealTimers()
})

it("keeps every device in its area when the service's answer is unusable", async () => {
  const { repos, room } = await openAreas()
  const answers = [
    async () => listOf(device),
    () => Promise.reject(new Error("Unrecognised device list")),
  ]
  const fetchRemote = vi.fn(() => answers[Math.min(fetchRemote.mock.calls.length, 2) - 1]!())
  const source = { getRepos: async () => repos, fetchRemote, readStored }
  const { result } = read(source)
  await waitFor(() => expect(result.current.devices).toEqual([{ ...device, room_id: room.id }]))

  act(() => result.current.recargar())
  await waitFor(() => expect(fetchRemote).toHaveBeenCalledTimes(2))
  await waitFor(() => expect(result.current.isLoaded).toBe(true))
  expect(result.current.devices).toEqual([{ ...device, room_id: room.id }])
  expect(await repos.rooms.listAssignedDeviceIds()).toEqual(["u1"])
})

it.each([
  ["for nobody yet", () => null, async () => listOf(device)],
  [
    "and the service is slow",
    (repos: AreasRepositories) => repos,
    () => new Promise<never>(() => {}),
  ],
])(
  "shows the devices at once when the areas open during the first pass, %s",
  async (_, first, fetchRemote) => {
    const { repos, room } = await openAreas()
    let opened = () => {}
    const opening = new Promise<AreasRepositories | null>((resolve) => {
      opened = () => resolve(first(repos))
    })
    const getRepos = vi.fn(async () => repos as AreasRepositories | null)
    getRepos.mockReturnValueOnce(opening)
    const source = { getRepos, fetchRemote, readStored: () => listOf(device) }
    const { result } = read(source)
    await waitFor(() => expect(getRepos).toHaveBeenCalled())
    act(() => useAreasStatusStore.getState().set({ kind: "open" }))
    opened()
    await waitFor(() => expect(result.current.devices[0]?.room_id).toBe(room.id))
  },
)

it("doesn't clear the areas of a grower who signs out while the list is on its way", async () => {
  const { repos } = await openAreas()
  const fetchRemote = vi.fn(async () => {
    signIn("neighbour")
    return listOf()
  })
  const getRepos = async () => (fetchRemote.mock.calls.length > 0 ? null : repos)
  read({ getRepos, fetchRemote, readStored })
  await waitFor(() => expect(fetchRemote).toHaveBeenCalled())
  // Long enough for the answer to be used.
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect(await repos.rooms.listAssignedDeviceIds()).toEqual(["u1"])
})

it("asks once for all who read, and nobody any more when the last one has left", async () => {
  const { repos } = await openAreas()
  const fetchRemote = vi.fn(async () => listOf(device))
  const loop = createDeviceLoop({ getRepos: async () => repos, fetchRemote, readStored })
  const [first, second] = [0, 1].map(() => renderHook(() => useLocalDevices(loop)))
  await waitFor(() => expect(second?.result.current.isLoaded).toBe(true))
  vi.useFakeTimers()
  first?.unmount()
  loop.startAfresh()
  await vi.advanceTimersByTimeAsync(8000)
  expect(fetchRemote).toHaveBeenCalledTimes(3)

  second?.unmount()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(fetchRemote).toHaveBeenCalledTimes(3)
  // What was known a minute ago isn't shown as the present.
  expect(renderHook(() => useLocalDevices(loop)).result.current.devices).toEqual([])
})

it("gives each area its devices before the service answers, without calling them online", async () => {
  const { repos, room } = await openAreas()
  let fail = (_: Error) => {}
  const fetchRemote = () =>
    new Promise<never>((_, reject) => {
      fail = reject
    })
  const source = { getRepos: async () => repos, fetchRemote, readStored: () => listOf(device) }
  const { result } = read(source)
  const shown = { ...device, room_id: room.id, status: "unknown" }
  await waitFor(() => expect(result.current.devices).toEqual([shown]))
  expect(result.current.read).toMatchObject({ kind: "known", outdated: false })

  await act(async () => fail(new Error("no answer")))
  await waitFor(() => expect(result.current.read).toMatchObject({ kind: "known", outdated: true }))
})

it("calls no device online for what was heard before this device's clock was set back", async () => {
  const { repos } = await openAreas()
  const fetchRemote = vi.fn(async () => listOf(device))
  const { result } = read({ getRepos: async () => repos, fetchRemote, readStored })
  await waitFor(() => expect(result.current.devices[0]?.status).toBe("online"))

  const hourAgo = Date.now() - 3_600_000
  vi.spyOn(Date, "now").mockReturnValue(hourAgo)
  fetchRemote.mockRejectedValue(new Error("no answer"))
  act(() => result.current.recargar())
  await waitFor(() => expect(result.current.devices[0]?.status).toBe("unknown"))
})

it("doesn't say that there are no devices before it was told so", async () => {
  const { repos } = await openAreas()
  const fetchRemote = vi.fn().mockRejectedValue(new Error("Unrecognised device list"))
  const source = { getRepos: async () => repos, fetchRemote, readStored }
  const { result } = read(source)
  expect(result.current.read.kind).toBe("unknown")
  await waitFor(() => expect(result.current.read.kind).toBe("failed"))

  fetchRemote.mockResolvedValue(listOf())
  act(() => result.current.recargar())
  await waitFor(() => expect(result.current.read.kind).toBe("none"))
})

it("reads for the next screen though the last one was left in the background", async () => {
  const { repos } = await openAreas()
  const fetchRemote = vi.fn(async () => listOf(device))
  const loop = createDeviceLoop({ getRepos: async () => repos, fetchRemote, readStored })
  const { result, unmount } = renderHook(() => useLocalDevices(loop))
  await waitFor(() => expect(result.current.isLoaded).toBe(true))
  act(() => phone.tell(false))
  unmount()

  renderHook(() => useLocalDevices(loop))
  await waitFor(() => expect(fetchRemote).toHaveBeenCalledTimes(2))
})

it("leaves the database to others while nobody sees the page, and reads once it is seen", async () => {
  const { repos } = await openAreas()
  const fetchRemote = vi.fn(async () => listOf(device))
  vi.useFakeTimers({ shouldAdvanceTime: true })
  const { result } = read({ getRepos: async () => repos, fetchRemote, readStored })
  await waitFor(() => expect(result.current.isLoaded).toBe(true))

  const hidden = vi.spyOn(document, "hidden", "get").mockReturnValue(true)
  await act(() => vi.advanceTimersByTimeAsync(60_000))
  expect(fetchRemote).toHaveBeenCalledOnce()

  hidden.mockReturnValue(false)
  document.dispatchEvent(new Event("visibilitychange"))
  await waitFor(() => expect(fetchRemote).toHaveBeenCalledTimes(2))
})
