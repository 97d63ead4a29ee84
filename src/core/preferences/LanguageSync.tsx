import { useEffect, useRef } from "react"
import { ownerKeyOfUser, useAuthStore } from "@/core/session"
import { i18n } from "@/i18n"
import { isSupportedLanguage } from "./model/choices"
import { useOwnPreferences } from "./ownPreferences"
import { usePreferencesStore } from "./store"

export function LanguageSync() {
  const isSignedIn = useAuthStore((state) => state.isAuthenticated)
  const owner = useAuthStore((state) => ownerKeyOfUser(state.user))
  const token = useAuthStore((state) => state.token)
  const language = useOwnPreferences()?.language
  const lastOwner = useRef<string | null>(null)

  useEffect(() => {
    const { clearPreferences, fetchPreferences } = usePreferencesStore.getState()
    const nextOwner = isSignedIn && token ? owner : null
    const isOther = nextOwner !== lastOwner.current
    lastOwner.current = nextOwner
    if (isOther || !nextOwner) clearPreferences()
    if (isOther) void i18n.changeLanguage("en")
    if (nextOwner) void fetchPreferences()
  }, [isSignedIn, owner, token])

  useEffect(() => {
    if (isSupportedLanguage(language) && language !== i18n.language?.split("-")[0]) {
      void i18n.changeLanguage(language)
    }
  }, [language])

  useEffect(() => {
    // A screen reader pronounces the page by this, and the browser breaks its words.
    const name = (now: string) => {
      document.documentElement.lang = now
    }
    name(i18n.language)
    i18n.on("languageChanged", name)
    return () => i18n.off("languageChanged", name)
  }, [])

  return null
}
