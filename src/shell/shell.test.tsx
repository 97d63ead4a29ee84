import { QueryClient, QueryClientProvider } from "@tanstack/react-query"
import { act, cleanup, render, screen, waitFor } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { createMemoryRouter, RouterProvider } from "react-router"
import { afterEach, beforeAll, beforeEach, expect, it, vi } from "vitest"
import { registerActivityRecorder } from "@/core/activity"
import { featuresOf } from "@/core/config"
import { EULA_VERSION, useFirstRunStore } from "@/core/firstRun"
import { answerRequests, fakeToken } from "@/core/http/testing"
import { setDefaultNavTab } from "@/core/navigation"
import { useMarketingUiStore, useOperatorConfigStore } from "@/core/operatorConfig"
import { useAuthStore } from "@/core/session"
import { buildNavEntries } from "./chrome/navEntries"
import { buildRoutes, createAppRouter } from "./routes"

// The screens have tests of their own; here only the way to them matters.
vi.mock("./screens", () => {
  const names = [
    "RoomsPage DeviceInventoryPage OrganizerPage AutomationPage HistoryPage ShopsGearTab",
    "ProvisioningPage ProvisioningV3Screen SettingsPage OverviewDashboard ExtensionsPage",
    "ExtensionDetailPage ChatPage ExpertsPage OmbriXPage LogicEnginePage WelcomePage EulaScreen",
  ]
  const screens = names
    .join(" ")
    .split(" ")
    .map((name) => [name, () => <h1>{name}</h1>])
  return { ...Object.fromEntries(screens), async prefetchWelcome() {} }
})

class Silent extends EventTarget {
  close() {}
}

// Loading the shell takes longer than a test waits for a redirect.
beforeAll(() => import("./AppShell").then(() => {}), 30_000)

beforeEach(() => {
  vi.stubGlobal("WebSocket", Silent)
  answerRequests(() => ({ data: [] }))
  useFirstRunStore.setState({ eulaAcceptedVersion: EULA_VERSION, onboardingDone: true })
  useAuthStore.getState().setAuth({ id: "u", tenant_id: "t", email: "a@b.c" }, fakeToken("a"))
  useMarketingUiStore.setState({ tabSwitchCount: 0 })
  setDefaultNavTab("overview")
})
afterEach(cleanup)

function open(path: string, mode = "production") {
  const router = createMemoryRouter(buildRoutes(featuresOf(mode)), { initialEntries: [path] })
  render(
    <QueryClientProvider client={new QueryClient()}>
      <RouterProvider router={router} />
    </QueryClientProvider>,
  )
  return router
}

const addressOf = ({ state: { location } }: ReturnType<typeof open>) =>
  location.pathname + location.search

it.each([
  ["/tags", "/settings?section=tags"],
  ["/inventory", "/shops"],
  ["/add-device", "/provisioning"],
  ["/logic?id=3", "/automation"],
  ["/experts", "/overview"],
  ["/ombrix", "/overview"],
  ["/no/such/page", "/overview"],
  ["/welcome", "/overview"],
])("leads %s to %s", async (path, target) => {
  const router = open(path)
  await waitFor(() => expect(addressOf(router)).toBe(target))
})

it.each(["browser", "hash"] as const)(
  "opens a restarted desktop at its copy's result, in a %s address",
  (mode) => {
    vi.stubGlobal("caldrimoDesktop", { isDesktop: true })
    const notice = { action: "apply", startedAt: 0, aborted: false }
    localStorage.setItem("caldrimo-lan-receive-notice", JSON.stringify(notice))
    expect(addressOf(createAppRouter(mode))).toBe("/settings?section=lan-receive")
    localStorage.clear()
    window.history.replaceState(null, "", "/")
    expect(addressOf(createAppRouter(mode))).toBe("/")
    vi.unstubAllGlobals()
  },
)

it("keeps to its folder of the host", async () => {
  window.history.replaceState(null, "", "/app/organizer")
  const router = createAppRouter("browser", "/app/")
  expect(router.state.matches.at(-1)?.route.path).toBe("organizer")
  await router.navigate("/rooms")
  expect(window.location.pathname).toBe("/app/rooms")
  window.history.replaceState(null, "", "/")
})

it("shows unfinished screens outside production", async () => {
  expect(addressOf(open("/logic?id=3", "development"))).toBe("/logic?id=3")
  await screen.findByText("LogicEnginePage")
})

it("leads everybody without a session to the welcome screen", async () => {
  useAuthStore.getState().clearLocalSession()
  const router = open("/devices")
  await waitFor(() => expect(router.state.location.pathname).toBe("/welcome"))
  screen.getByTestId("splash-screen")
})

it("draws the screens anew for another user, and keeps them when a token is renewed", async () => {
  open("/rooms")
  const first = await screen.findByText("RoomsPage")
  act(() => useAuthStore.getState().setToken(fakeToken("renewed")))
  expect(screen.getByText("RoomsPage")).toBe(first)
  act(() => useAuthStore.getState().setAuth({ id: "next", tenant_id: "t" }, fakeToken("next")))
  expect(screen.getByText("RoomsPage")).not.toBe(first)
})

it("returns to the last tab from the start page, but not from an unknown one", async () => {
  const router = open("/overview")
  await screen.findByText("OverviewDashboard")
  await act(() => router.navigate("/rooms"))
  await act(() => router.navigate("/"))
  expect(addressOf(router)).toBe("/rooms")
  await act(() => router.navigate("/nowhere"))
  expect(addressOf(router)).toBe("/overview")
})

it("records each change of screen, but not the first one", async () => {
  const recorded: unknown[] = []
  const unregister = registerActivityRecorder(async (events) => void recorded.push(...events))
  const router = open("/devices")
  await screen.findByText("DeviceInventoryPage")
  await act(() => router.navigate("/devices?filter=x"))
  await act(() => router.navigate("/organizer"))
  unregister()
  expect(recorded).toEqual([{ eventType: "screen_viewed", screenId: "organizer" }])
})

it("shows a campaign on every third press and opens the chosen tab afterwards", async () => {
  const { marketing, setOperatorConfig, features } = useOperatorConfigStore.getState()
  setOperatorConfig({ features, marketing: { ...marketing, triggerEveryNTabs: 3 } })
  const router = open("/overview")
  for (const count of [1, 2, 3]) {
    await userEvent.click(await screen.findByTestId(/^(desktop-)?nav-devices$/))
    expect(screen.queryAllByTestId("marketing-interstitial")).toHaveLength(count === 3 ? 1 : 0)
  }
  const interstitial = screen.getByTestId("marketing-interstitial")
  await act(() => router.navigate("/rooms"))
  await userEvent.click(interstitial)
  expect(addressOf(router)).toBe("/devices")
  setOperatorConfig({ features, marketing })
})

it("lists what a finished build offers", () => {
  const entries = buildNavEntries((_key, text) => String(text), featuresOf("production"))
  expect(entries.map((item) => (item === "separator" ? "-" : item.id)).join(" ")).toBe(
    "overview areas devices - organizer automation history - settings -",
  )
})
