import { useEffect } from "react"
import { useMediaQuery } from "@/core/platform"
import { useAuthStore } from "@/core/session"
import { normalizeThemeMode } from "./model/choices"
import { useOwnPreferences } from "./ownPreferences"

/** Colours the page as the signed-in user chose, or as the host does while nothing is known. */
export function ThemeApplier() {
  const isSignedIn = useAuthStore((state) => state.isAuthenticated)
  const preferences = useOwnPreferences()
  const hostIsDark = useMediaQuery("(prefers-color-scheme: dark)")
  const mode = isSignedIn ? normalizeThemeMode(preferences?.theme) : "auto"
  const isDark = mode === "dark" || (mode === "auto" && hostIsDark)

  useEffect(() => {
    document.documentElement.classList.toggle("dark", isDark)
  }, [isDark])

  return null
}
