import { act, renderHook, waitFor } from "@testing-library/react"
import { beforeAll, beforeEach, expect, it } from "vitest"
import { answerRequests } from "@/core/http/testing"
import { SUPPORTED_LANGUAGES, usePreferencesStore } from "@/core/preferences"
import { i18n } from "@/i18n"
import { ROBIN, signInAs } from "../testing"
import { useLanguageChoice } from "./useLanguageChoice"

const ASSISTANT = "PUT /profile/language"
const SAVE = "PATCH /user/preferences"

/** The service, where the named requests fail. */
function service(failing: Set<string>) {
  let stored = { language: "en" }
  return answerRequests(({ line, body }) => {
    if (failing.has(line)) return { status: 503 }
    if (line === SAVE) stored = { ...stored, ...(body as object) }
    return { data: stored }
  })
}

// The table is fetched at its first use.
beforeAll(async () => {
  await i18n.changeLanguage("it")
})

beforeEach(async () => {
  signInAs(ROBIN)
  usePreferencesStore.getState().clearPreferences()
  await i18n.changeLanguage("en")
})

async function choose(failing: Set<string>) {
  const sent = service(failing)
  await usePreferencesStore.getState().fetchPreferences()
  const { result } = renderHook(useLanguageChoice)
  act(() => {
    result.current.choose("it")
    result.current.choose("de")
  })
  await waitFor(() => expect(result.current.failed).toBe(true))
  const before = sent.length
  failing.clear()
  await act(() => result.current.retry())
  expect(result.current).toMatchObject({ failed: false, wasSaved: true, disabled: false })
  expect(i18n.language).toBe("it")
  return { first: sent.slice(0, before), again: sent.slice(before).map(({ line }) => line) }
}

it("tells only the assistant again when only it didn't hear of the language", async () => {
  const { again } = await choose(new Set([ASSISTANT]))
  expect(again).toEqual([ASSISTANT])
})

it("leaves everything in the old language until the preference is saved", async () => {
  const { first, again } = await choose(new Set([SAVE]))
  expect(first.map(({ line }) => line)).not.toContain(ASSISTANT)
  expect(again).toEqual([SAVE, ASSISTANT])
})

it("offers exactly the languages whose texts it can load", () => {
  const loaded = Object.keys(import.meta.glob("/src/i18n/locales/*/index.ts"))
  const offered = SUPPORTED_LANGUAGES.map(({ value }) => `/src/i18n/locales/${value}/index.ts`)
  expect(offered.sort()).toEqual(loaded.sort())
})
