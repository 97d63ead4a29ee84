import { beforeEach, expect, it, vi } from "vitest"
import {
  getDefaultNavTab,
  registerNavTabNavigator,
  setDefaultNavTab,
  tabFromPath,
} from "./currentTab"
import { ROOM_PARAM_EVENT, readRoomParam, setRoomParam } from "./roomParam"
import { historyLocation, routeForTab } from "./tabs"

type HostWindow = { __setNavTab(tab: string): void; __getNavTab(): string }
const host = window as unknown as HostWindow

const ROOM = "0F8C9B6E-1111-4222-8333-444455556666"

beforeEach(() => window.history.replaceState(null, "", "/"))

it("knows only its own tabs", () => {
  expect(routeForTab("devices")).toBe("/devices")
  expect(routeForTab("constructor")).toBe("/overview")
})

it.each([
  ["/devices/", "devices"],
  ["/extensions/logic_engine", "overview"],
  ["/provisioning-v3", "overview"],
  ["/", "organizer"],
])("finds the tab of %s", (path, tab) => {
  setDefaultNavTab("organizer")
  expect(tabFromPath(path)).toBe(tab)
})

it("names the device in the history's address only in the device mode", () => {
  expect(historyLocation("global", "a b").search).toBe("mode=global")
  expect(historyLocation("device", "a b").search).toBe("mode=device&deviceId=a+b")
})

it("opens the tab that a host asked for before the shell was there", () => {
  host.__setNavTab("rooms")
  host.__setNavTab("devices")
  const navigate = vi.fn()
  const unregister = registerNavTabNavigator(navigate, "overview")
  expect(navigate.mock.calls).toEqual([["devices"]])

  registerNavTabNavigator(vi.fn(), "history")
  unregister()
  host.__setNavTab("settings")
  expect(navigate).toHaveBeenCalledTimes(1)
  expect(getDefaultNavTab()).toBe("settings")
  expect(host.__getNavTab()).toBe("settings")
})

it("selects an area in the address without losing the router's place", () => {
  const heard = vi.fn()
  window.addEventListener(ROOM_PARAM_EVENT, (event) => heard((event as CustomEvent).detail.roomId))
  window.history.replaceState({ idx: 4 }, "", "/rooms?view=plan")

  setRoomParam(ROOM)
  expect(readRoomParam()).toBe(ROOM)
  expect(window.history.state).toEqual({ idx: 4 })

  setRoomParam("../devices")
  expect(window.location.search).toBe("?view=plan")
  expect(heard.mock.calls).toEqual([[ROOM], [null]])
})
