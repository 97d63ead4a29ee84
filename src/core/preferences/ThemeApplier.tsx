import { useEffect } from "react"
import { useMediaQuery } from "@/core/platform"
import { useAuthStore } from "@/core/session"
import { normalizeThemeMode } from "./model/choices"
import { useOwnLook } from "./ownPreferences"

/** Colours the page as the signed-in user chose, or as the host does while nothing is known. */
export function ThemeApplier() {
  const isSignedIn = useAuthStore((state) => state.isAuthenticated)
  const look = useOwnLook()
  const hostIsDark = useMediaQuery("(prefers-color-scheme: dark)")
  const mode = isSignedIn ? normalizeThemeMode(look?.theme) : "auto"
  const isDark = mode === "dark" || (mode === "auto" && hostIsDark)

  useEffect(() => {
    document.documentElement.classList.toggle("dark", isDark)
  }, [isDark])

  return null
}
