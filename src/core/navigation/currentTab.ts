import { routeForTab, tabOfRoute } from "./tabs"

type NavigateToTab = (tab: string) => void

// Hosts that drive the app from outside reach it through these globals.
interface HostWindow {
  __defaultNavTab?: string
  __setNavTab?: (tab: string) => void
  __getNavTab?: () => string
}
const host = (): HostWindow | undefined =>
  typeof window === "undefined" ? undefined : (window as HostWindow)

let currentTab = host()?.__defaultNavTab ?? "rooms"
let pendingTab: string | undefined
let navigator: NavigateToTab | undefined

/** The tab that "/" leads to: the last one opened, or what a host asked for. */
export function getDefaultNavTab(): string {
  return host()?.__defaultNavTab ?? "overview"
}

export const defaultTabRoute = () => routeForTab(getDefaultNavTab())

export function tabFromPath(pathname: string): string {
  return pathname === "/" ? getDefaultNavTab() : (tabOfRoute(pathname) ?? "overview")
}

export function setDefaultNavTab(tab: string): void {
  currentTab = tab
  const target = host()
  if (target) target.__defaultNavTab = tab
}

/** Opens a tab from outside the screens, also before they have been drawn. */
export function requestTab(tab: string) {
  setDefaultNavTab(tab)
  if (navigator) navigator(tab)
  else pendingTab = tab
}

const readTab = () => currentTab

function installNavTabBridge(): void {
  const target = host()
  if (!target) return
  if (typeof target.__setNavTab !== "function") target.__setNavTab = requestTab
  if (typeof target.__getNavTab !== "function") target.__getNavTab = readTab
}

export function registerNavTabNavigator(navigate: NavigateToTab, tab: string): () => void {
  setDefaultNavTab(tab)
  navigator = navigate
  const target = host()
  if (target) {
    target.__setNavTab = requestTab
    target.__getNavTab = readTab
  }
  if (pendingTab !== undefined) {
    const requested = pendingTab
    pendingTab = undefined
    navigate(requested)
  }
  return () => {
    if (navigator === navigate) navigator = undefined
  }
}

installNavTabBridge()
