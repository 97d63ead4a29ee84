import { createBrowserRouter, createHashRouter, Navigate, type RouteObject } from "react-router"
import { BUILD_CONFIG, type FeatureFlags, features } from "@/core/config"
import { lazyScreen } from "@/core/lazy"
import { defaultTabRoute } from "@/core/navigation"
import { getPlatformKind } from "@/core/platform"
import { ownerKeyOfUser, useAuthStore } from "@/core/session"
import { isNoticeWaiting } from "@/lancopy/receiveSection"
import * as screens from "./screens"
import { useShellAccess } from "./useShellAccess"
import { WelcomeRoute } from "./WelcomeRoute"

// Nobody needs the shell to sign in.
const AppShell = lazyScreen(() => import("./AppShell").then((m) => m.AppShell))

export type RouterMode = "browser" | "hash"

export function buildRoutes(flags: FeatureFlags = features): RouteObject[] {
  return [
    { path: "/welcome", element: <WelcomeRoute /> },
    {
      path: "/",
      element: <ShellRoute />,
      children: [
        { index: true, element: <DefaultTab /> },
        { path: "rooms", element: <screens.RoomsPage /> },
        { path: "devices", element: <screens.DeviceInventoryPage /> },
        { path: "organizer", element: <screens.OrganizerPage /> },
        { path: "automation", element: <screens.AutomationPage /> },
        { path: "history", element: <screens.HistoryPage /> },
        { path: "shops", element: <screens.ShopsGearTab /> },
        { path: "provisioning", element: <screens.ProvisioningPage /> },
        { path: "provisioning-v3", element: <screens.ProvisioningV3Screen /> },
        { path: "admin", element: <screens.DeviceInventoryPage /> },
        { path: "settings", element: <screens.SettingsPage /> },
        { path: "overview", element: <screens.OverviewDashboard /> },
        { path: "extensions", element: <screens.ExtensionsPage /> },
        { path: "extensions/:slug", element: <screens.ExtensionDetailPage /> },
        { path: "chat", element: flags.aiChat ? <screens.ChatPage /> : goTo("/overview") },
        { path: "experts", element: flags.experts ? <screens.ExpertsPage /> : goTo("/overview") },
        ...(flags.ombriX ? [{ path: "ombrix", element: <screens.OmbriXPage /> }] : []),
        {
          path: "logic",
          element: flags.logicEngine ? <screens.LogicEnginePage /> : goTo("/automation"),
        },
        // Addresses of earlier versions, which bookmarks and sent links still hold.
        { path: "branding", element: goTo("/overview") },
        { path: "inventory", element: goTo("/shops") },
        { path: "tags", element: goTo("/settings?section=tags") },
        { path: "help", element: goTo("/settings") },
        { path: "logic-engine", element: goTo("/rooms") },
        { path: "add-device", element: goTo("/provisioning") },
      ],
    },
    { path: "*", element: goTo(defaultTabRoute()) },
  ]
}

export function createAppRouter(mode: RouterMode, base: string = BUILD_CONFIG.BASE_URL) {
  const basename = base.replace(/\/$/, "")
  const routes = [...previewRoutes(), ...buildRoutes()]
  // The desktop has restarted to take a phone's areas, and its user waits to hear how that went.
  if (getPlatformKind() === "desktop" && isNoticeWaiting()) {
    const result = "/settings?section=lan-receive"
    window.history.replaceState(null, "", mode === "hash" ? `#${result}` : basename + result)
  }
  return mode === "hash" ? createHashRouter(routes) : createBrowserRouter(routes, { basename })
}

const goTo = (path: string) => <Navigate to={path} replace />

function DefaultTab() {
  return goTo(defaultTabRoute())
}

function ShellRoute() {
  const { allowAppShell } = useShellAccess()
  const owner = useAuthStore(({ user }) => ownerKeyOfUser(user))
  if (!allowAppShell) return goTo("/welcome")
  // A tab that slept while another one signed out and in again sees only the new user: nothing that
  // the screens hold is theirs.
  return <AppShell key={owner} />
}

function previewRoutes(): RouteObject[] {
  if (!import.meta.env.DEV) return []
  return [
    {
      path: "/preview/*",
      lazy: async () => ({ Component: (await import("./preview/PreviewPage")).PreviewPage }),
    },
  ]
}
