import { beforeEach, describe, expect, it, vi } from "vitest"
import { answerRequests, type FakeAnswer, fakeToken } from "@/core/http/testing"
import { useAuthStore } from "@/core/session"
import { migrateSettings } from "./model/preferences"
import { usePreferencesStore } from "./store"

const ana = { id: "ana", tenant_id: "tent-1" }
const ben = { id: "ben", tenant_id: "tent-1" }
const stored = { theme: "dark", language: "es", timezone: "UTC" }

const preferences = () => usePreferencesStore.getState()
const signIn = (user: typeof ana, token = fakeToken(user.id)) =>
  useAuthStore.getState().setAuth(user, token, "refresh")

/** A service whose answers come when the test says so, in any order. */
function slowService() {
  const waiting: ((answer: FakeAnswer) => void)[] = []
  const sent = answerRequests(() => new Promise((answer) => waiting.push(answer)))
  return {
    sent,
    async answer(index: number, answer: FakeAnswer) {
      await vi.waitFor(() => expect(waiting.length).toBeGreaterThan(index))
      waiting[index]?.(answer)
      await new Promise((settled) => setTimeout(settled))
    },
  }
}

beforeEach(() => {
  vi.spyOn(console, "error").mockImplementation(() => {})
  preferences().clearPreferences()
  signIn(ana)
})

describe("loading", () => {
  it("asks once for all callers", async () => {
    const sent = answerRequests(() => ({ data: stored }))
    await Promise.all([preferences().fetchPreferences(), preferences().fetchPreferences()])

    expect(sent).toHaveLength(1)
    expect(preferences()).toMatchObject({ preferencesLoadStatus: "ready", theme: "dark" })
  })

  it("drops a late answer for the user before", async () => {
    const service = slowService()
    void preferences().fetchPreferences()
    await vi.waitFor(() => expect(service.sent).toHaveLength(1))
    signIn(ben)
    void preferences().fetchPreferences()

    await service.answer(1, { data: { theme: "light" } })
    await service.answer(0, { data: stored })

    expect(preferences()).toMatchObject({ preferences: { theme: "light" }, theme: "light" })
  })

  it("keeps a copy that was ready when a reload fails, and says so", async () => {
    let answer: FakeAnswer = { data: stored }
    answerRequests(() => answer)
    await preferences().fetchPreferences()
    answer = { status: 500 }
    await preferences().fetchPreferences()

    expect(preferences()).toMatchObject({
      preferencesLoadStatus: "ready",
      preferences: stored,
      preferencesError: "Request failed with status code 500",
    })
  })

  it("reports a first load that fails and can be tried again", async () => {
    answerRequests(() => ({ status: 0 }))
    await preferences().fetchPreferences()
    expect(preferences()).toMatchObject({ preferencesLoadStatus: "error", isLoading: false })

    answerRequests(() => ({ data: stored }))
    await preferences().retryFetchPreferences()
    expect(preferences().preferencesLoadStatus).toBe("ready")
  })
})

describe("saving", () => {
  beforeEach(async () => {
    answerRequests(() => ({ data: stored }))
    await preferences().fetchPreferences()
  })

  it("sends a normalised patch, and nothing when it changes nothing", async () => {
    const sent = answerRequests(() => ({ data: { ...stored, language: "it" } }))

    expect(await preferences().updatePreferences({ language: " ES " })).toBe("noop")
    expect(await preferences().updatePreferences({ theme: "dark", language: " IT " })).toBe(
      "applied",
    )

    expect(sent).toMatchObject([
      { line: "PATCH /user/preferences", body: { theme: "dark", language: "it" } },
    ])
    expect(preferences()).toMatchObject({
      savedPreferenceKey: "language",
      preferences: { language: "it" },
    })
  })

  it("allows one at a time and starts no load meanwhile", async () => {
    const service = slowService()
    const first = preferences().updatePreferences({ theme: "light" })
    await expect(preferences().updatePreferences({ language: "de" })).rejects.toThrow(
      "preferences-save-in-flight",
    )
    await preferences().fetchPreferences()

    await service.answer(0, { data: { ...stored, theme: "light" } })
    expect(await first).toBe("applied")
    expect(service.sent).toHaveLength(1)
  })

  it("keeps the old value and names the failed one when the service refuses", async () => {
    answerRequests(() => ({ status: 422 }))
    await expect(preferences().updatePreferences({ theme: "light" })).rejects.toThrow("422")

    expect(preferences()).toMatchObject({
      theme: "dark",
      preferencesSaveStatus: "error",
      failedPreferenceKey: "theme",
    })
  })

  it("reloads when another request renewed the token before the answer came", async () => {
    const service = slowService()
    const save = preferences().updatePreferences({ theme: "light" })
    const outcome = expect(save).rejects.toThrow("auth-identity-changed")
    await vi.waitFor(() => expect(service.sent).toHaveLength(1))
    useAuthStore.getState().setToken(fakeToken("renewed"))

    await service.answer(0, { data: { ...stored, theme: "light" } })
    await outcome
    expect(preferences()).toMatchObject({ preferencesSaveStatus: "idle", theme: "dark" })

    await service.answer(1, { data: { ...stored, theme: "light" } })
    expect(preferences().theme).toBe("light")
  })

  it("counts when it renewed the token itself", async () => {
    answerRequests(({ line, token }) => {
      if (line === "POST /auth/refresh") return { data: { access_token: fakeToken("renewed") } }
      return token === fakeToken("renewed") ? { data: { theme: "light" } } : { status: 401 }
    })
    expect(await preferences().updatePreferences({ theme: "light" })).toBe("applied")
  })

  it("is refused before the signed-in user's copy is there", async () => {
    signIn(ben)
    await expect(preferences().updatePreferences({ theme: "light" })).rejects.toThrow(
      "preferences-not-ready",
    )
  })
})

it("takes over the theme of older builds", () => {
  expect(migrateSettings({ darkMode: true, otaMode: "manual" })).toEqual({ theme: "dark" })
  expect(migrateSettings({ otaMode: "manual" })).toEqual({ otaMode: "manual" })
})
