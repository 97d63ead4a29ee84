import { act, render } from "@testing-library/react"
import { beforeAll, beforeEach, expect, it, vi } from "vitest"
import { answerRequests, fakeToken } from "@/core/http/testing"
import { useAuthStore } from "@/core/session"
import { i18n } from "@/i18n"
import { LanguageSync } from "./LanguageSync"
import { MotionAttribute } from "./MotionAttribute"
import { ThemeApplier } from "./ThemeApplier"

const root = document.documentElement

const page = () => ({
  isDark: root.classList.contains("dark"),
  motion: root.dataset.caldrimoMotion,
  language: root.lang,
})

const signIn = (id: string) =>
  act(() => useAuthStore.getState().setAuth({ id, tenant_id: "tent-1" }, fakeToken(id)))

// A busy machine takes seconds to load a language's texts.
beforeAll(() => i18n.loadLanguages(["es"]), 30_000)
beforeEach(() => useAuthStore.getState().logout())

it("shows the page as each signed-in user chose, and nothing of it after they left", async () => {
  answerRequests(({ token }) => ({
    data:
      token === fakeToken("ana")
        ? { theme: "dark", language: "es", reduce_animations: false }
        : { theme: "light", language: "pt", reduce_animations: true },
  }))
  render(
    <>
      <LanguageSync />
      <ThemeApplier />
      <MotionAttribute />
    </>,
  )
  expect(page()).toMatchObject({ isDark: false, motion: "full" })

  signIn("ana")
  expect(page().motion).toBe("reduced")
  await vi.waitFor(() => expect(page()).toEqual({ isDark: true, motion: "full", language: "es" }))

  signIn("ben")
  expect(page().isDark).toBe(false)
  await vi.waitFor(() => expect(page().language).toBe("en"))
  expect(page().motion).toBe("reduced")

  act(() => useAuthStore.getState().logout())
  expect(page()).toEqual({ isDark: false, motion: "full", language: "en" })
})

it("keeps a user's own look while a read fails, and reads again", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {})
  let fails = false
  const sent = answerRequests(({ token }) => {
    if (fails) return { data: "<html>A hotel's sign-in page</html>" }
    return { data: token === fakeToken("ana") ? { theme: "dark", language: "es" } : {} }
  })
  const start = () =>
    render(
      <>
        <LanguageSync />
        <ThemeApplier />
      </>,
    )
  const { unmount } = start()
  signIn("ana")
  await vi.waitFor(() => expect(page()).toMatchObject({ isDark: true, language: "es" }))
  unmount()

  fails = true
  sent.length = 0
  start()
  await vi.waitFor(() => expect(page()).toMatchObject({ isDark: true, language: "es" }))
  await vi.waitFor(() => expect(sent.length).toBeGreaterThan(1))
  expect(page()).toMatchObject({ isDark: true, language: "es" })

  signIn("ben")
  await vi.waitFor(() => expect(page()).toMatchObject({ isDark: false, language: "en" }))
})
