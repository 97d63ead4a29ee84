import { onlineManager, QueryClient, useQuery } from "@tanstack/react-query"
import { act, cleanup, render, screen } from "@testing-library/react"
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest"
import { useAuthStore } from "@/core/session"
import { readCacheIdentityOf } from "./model/identity"
import { persistedSlotOf, summariseLegacyCache } from "./model/record"
import { PersistedReadsProvider } from "./PersistedReadsProvider"
import {
  LEGACY_READ_CACHE_KEY,
  persistedReadsKey,
  readPersistedReads,
  savePersistedReads,
  usePersistedReadsStatusStore,
} from "./persistedReads"
import { appQueryClient, SEND_ONCE } from "./queryClient"
import { useSendOnce } from "./useSendOnce"

const ana = { id: "ana", tenant_id: "tent-1" }
const ben = { id: "ben", tenant_id: "tent-1" }
const anaReads = readCacheIdentityOf(ana)!

const signIn = (user: typeof ana) => act(() => useAuthStore.getState().setAuth(user, "token"))
const signOut = () => act(() => useAuthStore.getState().logout())

let devices = vi.fn(async (): Promise<string[]> => [])

function DeviceNames() {
  const { data } = useQuery({ queryKey: ["devices"], queryFn: () => devices() })
  return <p>{data ? `devices: ${data.join()}` : "waiting"}</p>
}

function open() {
  return render(
    <PersistedReadsProvider>
      <DeviceNames />
    </PersistedReadsProvider>,
  )
}

/** What a restart does to everything in memory. */
function close() {
  cleanup()
  appQueryClient.clear()
}

beforeEach(() => {
  localStorage.clear()
  signOut()
  devices = vi.fn(async () => ["tent"])
})

afterEach(() => {
  close()
  onlineManager.setOnline(true)
  vi.useRealTimers()
})

describe("stored reads", () => {
  it("show the last answer at the first render when the service is away", async () => {
    signIn(ana)
    open()
    await screen.findByText("devices: tent")
    close()

    devices = vi.fn(() => new Promise<string[]>(() => {}))
    open()
    expect(screen.getByText("devices: tent")).toBeTruthy()
  })

  it("never show to the next user, and come back to their own", async () => {
    signIn(ana)
    open()
    await screen.findByText("devices: tent")

    devices = vi.fn(() => new Promise<string[]>(() => {}))
    close()
    signIn(ben)
    open()
    expect(screen.getByText("waiting")).toBeTruthy()
    close()
    signIn(ana)
    open()
    expect(screen.getByText("devices: tent")).toBeTruthy()
  })

  it.each([
    ["before a restart", close],
    ["while the app runs", cleanup],
  ])("are asked for again, and replaced, if the clock was set back %s", async (_when, leave) => {
    signIn(ana)
    open()
    await screen.findByText("devices: tent")
    leave()

    const hourAgo = Date.now() - 3_600_000
    const clock = vi.spyOn(Date, "now").mockReturnValue(hourAgo)
    devices = vi.fn(async () => ["shelf"])
    open()
    expect(screen.getByText("devices: tent")).toBeTruthy()
    await screen.findByText("devices: shelf")
    close()
    expect(readPersistedReads(anaReads, localStorage).slots.devices?.state).toMatchObject({
      data: ["shelf"],
      dataUpdatedAt: hourAgo,
    })
    clock.mockRestore()
  })

  it("are saved at most a second after an answer, and at once when the page is hidden", async () => {
    vi.useFakeTimers({ shouldAdvanceTime: true })
    signIn(ana)
    open()
    await screen.findByText("devices: tent")
    expect(localStorage.getItem(persistedReadsKey(anaReads))).toBeNull()

    vi.spyOn(document, "visibilityState", "get").mockReturnValue("hidden")
    document.dispatchEvent(new Event("visibilitychange"))
    expect(readPersistedReads(anaReads, localStorage).slots.devices?.state.data).toEqual(["tent"])
  })

  it("are saved also when their screen was left before", async () => {
    signIn(ana)
    const { rerender } = open()
    await screen.findByText("devices: tent")
    rerender(<PersistedReadsProvider>another screen</PersistedReadsProvider>)
    window.dispatchEvent(new Event("pagehide"))
    expect(readPersistedReads(anaReads, localStorage).slots.devices?.state.data).toEqual(["tent"])
  })

  it("survive a storage that refuses the next write", async () => {
    vi.spyOn(console, "warn").mockImplementation(() => {})
    signIn(ana)
    open()
    await screen.findByText("devices: tent")
    window.dispatchEvent(new Event("pagehide"))

    devices = vi.fn(async () => ["tent", "shelf"])
    await act(() => appQueryClient.refetchQueries({ queryKey: ["devices"] }))
    const full = {
      getItem: (key: string) => localStorage.getItem(key),
      setItem() {
        throw new DOMException("full", "QuotaExceededError")
      },
    } as unknown as Storage

    expect(savePersistedReads(anaReads, appQueryClient, full, 77)).toBe(false)
    expect(readPersistedReads(anaReads, localStorage).slots.devices?.state.data).toEqual(["tent"])
    expect(usePersistedReadsStatusStore.getState()[anaReads.key]?.failedAt).toBe(77)
  })

  it("that can't be read count as none", () => {
    vi.spyOn(console, "warn").mockImplementation(() => {})
    const stored = (value: unknown) => {
      localStorage.setItem(persistedReadsKey(anaReads), JSON.stringify(value))
      return readPersistedReads(anaReads, localStorage).slots
    }
    const state = { status: "success", dataUpdatedAt: 5, data: [] }
    const slots = {
      devices: { queryKey: ["devices"], state },
      "overview-snapshot": { queryKey: ["devices"], state },
      "history:7": { queryKey: ["history-v2-lines", 1, "7", 3, 4, 5, null, null], state: {} },
    }
    expect(Object.keys(stored({ v: 1, slots }))).toEqual(["devices"])
    expect(stored({ v: 2, slots })).toEqual({})
    localStorage.setItem(persistedReadsKey(anaReads), "{")
    expect(readPersistedReads(anaReads, localStorage).slots).toEqual({})
  })
})

it("drops changes that wait for the network when the user leaves", async () => {
  signIn(ana)
  open()
  onlineManager.setOnline(false)
  const rename = vi.fn(async () => {})
  const change = appQueryClient.getMutationCache().build(appQueryClient, { mutationFn: rename })
  void change.execute(undefined)
  await vi.waitFor(() => expect(change.state.isPaused).toBe(true))

  signOut()
  onlineManager.setOnline(true)
  void change.continue()
  await appQueryClient.resumePausedMutations()

  expect(rename).not.toHaveBeenCalled()
})

it("sends what must happen once a single time, and fails at once without a network", async () => {
  onlineManager.setOnline(false)
  const create = vi.fn(async () => {
    throw new Error("no network")
  })
  const cache = new QueryClient({ defaultOptions: { mutations: { retry: 2, retryDelay: 0 } } })
  const creation = cache.getMutationCache().build(cache, {
    ...cache.defaultMutationOptions({ ...SEND_ONCE, mutationFn: create }),
  })

  await expect(creation.execute(undefined)).rejects.toThrow("no network")
  expect(create).toHaveBeenCalledTimes(1)
})

it("keeps a note of changes that an older build's cache held back", () => {
  const mutations = [{ state: { submittedAt: 4 } }, { state: { submittedAt: 9 } }]
  localStorage.setItem(LEGACY_READ_CACHE_KEY, JSON.stringify({ clientState: { mutations } }))
  signIn(ana)
  open()

  expect(readPersistedReads(anaReads, localStorage).legacyPending).toEqual({
    count: 2,
    newestAt: 9,
    readable: true,
  })
  expect(localStorage.getItem(LEGACY_READ_CACHE_KEY)).toBeNull()
  expect(summariseLegacyCache("{").readable).toBe(false)
})

it("stores the device list, the snapshot and live history, but no zoomed window", () => {
  const line = (from: unknown, to: unknown) => ["history-v2-lines", 1, "d7", 3, 4, 5, from, to]
  expect(
    [["devices"], ["devices", "x"], ["overview-v2-snapshot-items", 1], line(null, null)].map(
      persistedSlotOf,
    ),
  ).toEqual(["devices", null, "overview-snapshot", "history:d7"])
  expect(persistedSlotOf(line(1, 2))).toBeNull()
})

function Rename({ answer }: { answer: () => Promise<void> }) {
  const renaming = useSendOnce({ mutationFn: answer, touches: [["devices"]] })
  return <button type="button" onClick={() => renaming.mutate()} />
}

it.each([
  ["done", async () => {}],
  ["lost", () => Promise.reject(new Error("no answer"))],
])("reads again what a change touched when its answer is %s", async (_end, answer) => {
  signIn(ana)
  render(
    <PersistedReadsProvider>
      <DeviceNames />
      <Rename answer={answer} />
    </PersistedReadsProvider>,
  )
  await screen.findByText("devices: tent")
  devices = vi.fn(async () => ["shelf"])
  act(() => screen.getByRole("button").click())
  await screen.findByText("devices: shelf")
})
