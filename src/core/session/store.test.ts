import { beforeEach, describe, expect, it, vi } from "vitest"
import { answerRequests, type FakeAnswer, fakeToken } from "@/core/http/testing"
import { isSignInKept } from "./lastChange"
import { SESSION_KEY, tokenStorage } from "./sessionDocument"
import { restoreLostSession, useAuthStore } from "./store"

vi.mock("@/core/storage", async (load) => {
  const entries = new Map()
  const write = async (changes: typeof entries) => {
    for (const [key, value] of changes) entries.set(key, value)
  }
  const durableTable = () => ({ readAll: async () => entries, write })
  return { ...(await load<object>()), durableTable }
})

const ana = { id: "ana", tenant_id: "tent-1" }
const ben = { id: "ben", tenant_id: "tent-1" }
const TOKEN = fakeToken("ana")

const session = () => useAuthStore.getState()

beforeEach(() => {
  localStorage.clear()
  session().setAuth(ana, TOKEN, "refresh")
})

it("stores the new token before subscribers hear of it", () => {
  const seen: (string | null)[] = []
  const stop = useAuthStore.subscribe(() => seen.push(tokenStorage.getToken()))
  session().setToken(fakeToken("renewed"))
  session().logout()
  stop()

  expect(seen).toEqual([fakeToken("renewed"), null])
})

it("keeps the session in memory when the storage is full, and none of the last user's", async () => {
  expect(await isSignInKept()).toBe(true)
  const disk = localStorage
  vi.stubGlobal("localStorage", {
    getItem: (key: string) => disk.getItem(key),
    removeItem: (key: string) => disk.removeItem(key),
    setItem() {
      throw new DOMException("full", "QuotaExceededError")
    },
  })
  const stored = disk.getItem(SESSION_KEY)
  session().setToken(fakeToken("renewed"))
  expect(tokenStorage.getToken()).toBe(fakeToken("renewed"))
  expect(disk.getItem(SESSION_KEY), "it still signs the same user in").toBe(stored)

  session().setAuth(ben, fakeToken("ben"))
  expect(tokenStorage.getToken()).toBe(fakeToken("ben"))
  expect(disk.getItem(SESSION_KEY)).toBeNull()
  expect(await isSignInKept()).toBe(false)

  const newValue = JSON.stringify({ state: { ...session(), user: ana }, version: 0 })
  disk.setItem(SESSION_KEY, newValue)
  window.dispatchEvent(new StorageEvent("storage", { key: SESSION_KEY, newValue }))
  expect(session().user, "another tab signed in since").toEqual(ana)
})

it("follows another tab that renewed the token or signed out", () => {
  const fromOtherTab = (text: string | null, key: string | null = SESSION_KEY) => {
    if (text) localStorage.setItem(SESSION_KEY, text)
    else localStorage.removeItem(SESSION_KEY)
    window.dispatchEvent(new StorageEvent("storage", { key }))
  }
  const renewed = { ...session(), token: fakeToken("renewed") }
  fromOtherTab(JSON.stringify({ state: renewed, version: 0 }))
  expect(session().token).toBe(fakeToken("renewed"))

  fromOtherTab(null)
  expect(session().isAuthenticated).toBe(false)

  session().setAuth(ben, fakeToken("ben"))
  const wholeStorageCleared = null
  fromOtherTab(null, wholeStorageCleared)
  expect(session().isAuthenticated).toBe(false)
})

it("doesn't bring back a session whose storage was cleared in another tab", async () => {
  localStorage.clear()
  window.dispatchEvent(new StorageEvent("storage", { key: null }))
  await restoreLostSession()
  expect(session().user).toBeNull()
})

describe("a global sign-out", () => {
  it("ends the session once the service has revoked it, with one request for all callers", async () => {
    const sent = answerRequests(() => ({ data: { revoked: true } }))

    expect(await Promise.all([session().logoutGlobal(), session().logoutGlobal()])).toEqual([
      true,
      true,
    ])

    expect(sent).toMatchObject([{ line: "POST /auth/logout-global", token: TOKEN }])
    expect(session().user).toBeNull()
  })

  it.each<[string, FakeAnswer]>([
    ["isn't confirmed", { data: { revoked: false } }],
    ["fails", { status: 500 }],
    ["is refused", { status: 401 }],
    ["finds no network", { status: 0 }],
  ])("that %s keeps the session", async (_, answer) => {
    vi.spyOn(console, "error").mockImplementation(() => {})
    answerRequests(() => answer)
    const before = localStorage.getItem(SESSION_KEY)

    expect(await session().logoutGlobal()).toBe(false)

    expect(localStorage.getItem(SESSION_KEY)).toBe(before)
    expect(session()).toMatchObject({ user: ana, isAuthenticated: true })
  })

  it("leaves somebody who signed in meanwhile alone", async () => {
    answerRequests(async () => {
      session().setAuth(ben, fakeToken("ben"))
      return { data: { revoked: true } }
    })

    expect(await session().logoutGlobal()).toBe(false)
    expect(session().user).toEqual(ben)
  })

  it("without a token needs no service", async () => {
    session().logout()
    const sent = answerRequests(() => ({}))
    expect(await session().logoutGlobal()).toBe(true)
    expect(sent).toHaveLength(0)
  })
})

// Last, because it loads the modules anew.
describe("a start", () => {
  async function startWith(text: string) {
    localStorage.setItem(SESSION_KEY, text)
    vi.resetModules()
    return (await import("./store")).useAuthStore.getState()
  }
  const state = { user: ana, token: TOKEN, isAuthenticated: true }

  it("restores the stored session", async () => {
    expect(await startWith(JSON.stringify({ state }))).toMatchObject({
      ...state,
      refreshToken: null,
    })
  })

  it.each([
    ["another version", JSON.stringify({ state, version: 1 })],
    ["broken text", "{"],
    ["no object", "7"],
  ])("with %s begins signed out", async (_, text) => {
    expect(await startWith(text)).toMatchObject({ user: null, isAuthenticated: false })
  })
})
