import { Navigate } from "react-router"
import { defaultTabRoute } from "@/core/navigation"
import { WelcomePage } from "./screens"
import { useShellAccess } from "./useShellAccess"

export function WelcomeRoute() {
  const { allowAppShell } = useShellAccess()
  return allowAppShell ? <Navigate to={defaultTabRoute()} replace /> : <WelcomePage />
}
