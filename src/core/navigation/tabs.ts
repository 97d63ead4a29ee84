export const ROUTE_BY_TAB = {
  chat: "/chat",
  history: "/history",
  rooms: "/rooms",
  settings: "/settings",
  provisioning: "/provisioning",
  admin: "/admin",
  devices: "/devices",
  organizer: "/organizer",
  automation: "/automation",
  shops: "/shops",
  overview: "/overview",
  extensions: "/extensions",
  ombrix: "/ombrix",
  inventory: "/inventory",
  experts: "/experts",
} as const

export type TabId = keyof typeof ROUTE_BY_TAB

export const ROUTE_TAB_KEYS = Object.freeze(Object.keys(ROUTE_BY_TAB) as TabId[])

const DEFAULT_TAB_ROUTE = ROUTE_BY_TAB.overview

export function routeForTab(tab: string): string {
  return Object.hasOwn(ROUTE_BY_TAB, tab) ? ROUTE_BY_TAB[tab as TabId] : DEFAULT_TAB_ROUTE
}

export function tabOfRoute(pathname: string): TabId | undefined {
  const route = pathname.replace(/\/+$/, "")
  return ROUTE_TAB_KEYS.find((tab) => ROUTE_BY_TAB[tab] === route)
}

export type HistoryMode = "global" | "device" | (string & {})

export function historyLocation(mode: HistoryMode, deviceId?: string) {
  const search = new URLSearchParams({ mode })
  if (mode === "device" && deviceId) search.set("deviceId", deviceId)
  return { pathname: ROUTE_BY_TAB.history, search: search.toString() }
}
