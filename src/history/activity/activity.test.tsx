import { QueryClient, QueryClientProvider } from "@tanstack/react-query"
import { cleanup, render, screen } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { afterEach, beforeEach, expect, it, vi } from "vitest"
import type { ActivityQuery, ActivityRecord } from "@/core/activity"
import type { Translate } from "@/i18n"
import { ActivityView } from "./ActivityView"
import {
  activityControlLabel,
  activityDeviceLabel,
  activityScreenLabel,
  humanizeActivityId,
} from "./model/labels"
import { useActivityFilters } from "./useActivityFilters"

const log = vi.hoisted(() => ({
  list: vi.fn<(query: ActivityQuery) => Promise<ActivityRecord[]>>(),
}))
vi.mock("@/core/activity", () => ({
  listActivityEvents: log.list,
  isActivityKept: () => true,
  listActivityFilterOptions: async () => ({ screenIds: [], deviceIds: ["d1"], controlIds: [] }),
}))

const touched = (id: number): ActivityRecord => ({
  id,
  tenant_id: "tent",
  user_id: "ana",
  event_type: "control_touched",
  occurred_at: "2026-03-01T10:00:00.000Z",
  screen_id: "co2_fan.co2",
  device_id: "d1",
  control_id: "co2_setpoint",
})
const page = (from: number, count = 20) =>
  Array.from({ length: count }, (_, index) => touched(from - index))

function Screen({ identity, isShown }: { identity: string; isShown: boolean }) {
  const filters = useActivityFilters(identity, { deviceId: "d9" })
  const places = { deviceNames: { d1: "Tent" }, deviceAreaNames: {}, areDevicesKnown: true }
  return isShown && <ActivityView identity={identity} {...filters} {...places} locale="en" />
}
const view = (identity: string, isShown = true) => (
  <QueryClientProvider client={cache}>
    <Screen identity={identity} isShown={isShown} />
  </QueryClientProvider>
)
let cache = new QueryClient()
const rows = () => screen.queryAllByText("CO₂ Setpoint")

afterEach(cleanup)
beforeEach(() => {
  cache = new QueryClient()
  log.list.mockReset()
  log.list.mockImplementation(async ({ before }) => (before ? page(10, 3) : page(30)))
})

it("loads page after page, also after a filter changed in the middle of one", async () => {
  const user = userEvent.setup()
  render(view("ana"))
  const more = () => screen.findByRole("button", { name: "Load more" })
  log.list.mockImplementationOnce(() => new Promise(() => {}))
  await user.click(await more())
  // The page above never comes; the one of the new filter must.
  await user.click(screen.getAllByRole("button", { name: "View recent actions" })[0]!)
  await user.click(await more())
  expect(await screen.findByText("23")).toBeTruthy()
  expect(rows()).toHaveLength(23)
  expect(log.list).toHaveBeenLastCalledWith({
    limit: 20,
    deviceId: "d1",
    screenId: "co2_fan.co2",
    controlId: "co2_setpoint",
    before: { occurredAt: "2026-03-01T10:00:00.000Z", id: 11 },
  })
})

it("keeps the events when the next page can't be read, and starts again on demand", async () => {
  const user = userEvent.setup()
  render(view("ana"))
  const more = await screen.findByRole("button", { name: "Load more" })
  log.list.mockRejectedValueOnce(new Error("locked"))
  await user.click(more)
  await screen.findByText("Activity could not be read on this device.")
  expect(rows()).toHaveLength(20)
  expect(screen.queryByRole("button", { name: "Load more" })).toBeNull()
  await user.click(screen.getByRole("button", { name: "Retry" }))
  await screen.findByRole("button", { name: "Load more" })
})

it("forgets the filters and events of another user", async () => {
  const { rerender } = render(view("ana"))
  await screen.findByRole("button", { name: "Load more" })
  expect(log.list).toHaveBeenLastCalledWith({ limit: 20, deviceId: "d9" })
  log.list.mockImplementation(() => new Promise(() => {}))
  rerender(view("ben"))
  expect(rows()).toHaveLength(0)
  expect(log.list).toHaveBeenLastCalledWith({ limit: 20 })
})

it("keeps the filters while another tab is shown", async () => {
  const user = userEvent.setup()
  const { rerender } = render(view("ana"))
  await user.click((await screen.findAllByRole("button", { name: "View recent actions" }))[0]!)
  await screen.findByRole("button", { name: "Load more" })
  rerender(view("ana", false))
  rerender(view("ana"))
  await screen.findByRole("button", { name: "Load more" })
  expect(log.list).toHaveBeenLastCalledWith(expect.objectContaining({ deviceId: "d1" }))
})

// Keys instead of texts; without a text, the default.
const t: Translate = (key, options) => (typeof options === "string" ? options : `${key}!`)

it.each([
  [activityControlLabel("exit2.timer12.schedule", t), "activity.timer_schedule!"],
  [activityControlLabel("exit1.timer13.schedule", t), "Exit1 Timer13 Schedule"],
  [activityControlLabel("exit5.manual_relay", t), "Exit5 Manual Relay"],
  [activityScreenLabel("co2_fan.general", t), "General"],
  [humanizeActivityId("exh_min_day"), "Exh Min Day"],
])("names what was touched: %s", (label, expected) => {
  expect(label).toBe(expected)
})

it("calls no device gone before the devices are known", () => {
  const places = { deviceNames: {}, deviceAreaNames: {} }
  const label = (areDevicesKnown: boolean) =>
    activityDeviceLabel("d1", { ...places, areDevicesKnown }, t)
  expect(label(false)).toBe("…")
  expect(label(true)).toBe("Equipo no disponible")
})
