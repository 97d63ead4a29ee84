/*
 * Renders the router and starts fetching the screens once there is a session token. The router is
 * memoized, so it's rebuilt for a new routerMode and not on each render.
 */
import { useEffect, useMemo } from "react"
import { RouterProvider } from "react-router/dom"
import { e2eBreadcrumb } from "@/core/config"
import { useAuthStore } from "@/core/session"
import { createAppRouter, type RouterMode } from "./routes"
import { prefetchScreens } from "./screens"
import { useShellAccess } from "./useShellAccess"

export function AppRoot({ routerMode = "browser" }: { routerMode?: RouterMode }) {
  const router = useMemo(() => createAppRouter(routerMode), [routerMode])
  e2eBreadcrumb("App:render", "allowAppShell computed", useShellAccess())
  return (
    <>
      <ScreenPrefetch />
      <RouterProvider router={router} />
    </>
  )
}

/**
 * Draws nothing; it fetches when a token appears or changes, and does nothing while there is none.
 */
function ScreenPrefetch() {
  const token = useAuthStore((session) => session.token)
  useEffect(() => {
    if (token) void prefetchScreens()
  }, [token])
  return null
}
