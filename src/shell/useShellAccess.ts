import { isEndToEndMode } from "@/core/config"
import { useAuthStore } from "@/core/session"

export function useShellAccess() {
  const isAuthenticated = useAuthStore((session) => session.isAuthenticated)
  const e2eShell = endToEndShell()
  return { isAuthenticated, e2eShell, allowAppShell: isAuthenticated || e2eShell }
}

// The query parameter is gone after the first navigation; the global keeps the mode on.
function endToEndShell(): boolean {
  if (!isEndToEndMode()) return false
  ;(window as { __APP_E2E_SHELL__?: boolean }).__APP_E2E_SHELL__ = true
  return true
}
