import { useEffect, useRef } from "react"
import { ownerKeyOfUser, useAuthStore } from "@/core/session"
import { i18n } from "@/i18n"
import { isSupportedLanguage } from "./model/choices"
import { useOwnLook } from "./ownPreferences"
import { usePreferencesStore } from "./store"

const FIRST_RETRY_MS = 2000
const LONGEST_RETRY_MS = 60_000

export function LanguageSync() {
  const isSignedIn = useAuthStore((state) => state.isAuthenticated)
  const owner = useAuthStore((state) => ownerKeyOfUser(state.user))
  const token = useAuthStore((state) => state.token)
  const language = useOwnLook()?.language
  const lastOwner = useRef<string | null>(null)

  useEffect(() => {
    const { clearPreferences, fetchPreferences } = usePreferencesStore.getState()
    const nextOwner = isSignedIn && token ? owner : null
    const isOther = nextOwner !== lastOwner.current
    lastOwner.current = nextOwner
    if (isOther) failures.current = 0
    if (isOther || !nextOwner) clearPreferences()
    if (isOther) void i18n.changeLanguage("en")
    if (nextOwner) void fetchPreferences()
  }, [isSignedIn, owner, token])

  const hasFailed = usePreferencesStore((state) => state.preferencesLoadStatus === "error")
  const failures = useRef(0)
  useEffect(() => {
    if (!hasFailed) return
    const delay = Math.min(FIRST_RETRY_MS * 2 ** failures.current, LONGEST_RETRY_MS)
    failures.current += 1
    const timer = setTimeout(() => void usePreferencesStore.getState().fetchPreferences(), delay)
    return () => clearTimeout(timer)
  }, [hasFailed])

  useEffect(() => {
    if (isSupportedLanguage(language) && language !== i18n.language?.split("-")[0]) {
      void i18n.changeLanguage(language)
    }
  }, [language])

  useEffect(() => {
    // A screen reader pronounces the page by this, and the browser breaks its words.
    const name = () => {
      // English stands in for a language without a table, or whose texts couldn't be fetched.
      document.documentElement.lang = i18n.resolvedLanguage ?? "en"
    }
    name()
    i18n.on("languageChanged", name)
    return () => i18n.off("languageChanged", name)
  }, [])

  return null
}
