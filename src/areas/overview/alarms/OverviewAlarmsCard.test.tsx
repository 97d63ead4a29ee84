import { QueryClient, QueryClientProvider } from "@tanstack/react-query"
import { cleanup, fireEvent, render, screen, within } from "@testing-library/react"
import { afterEach, expect, it, vi } from "vitest"
import type { DeviceRecord } from "@/core/deviceApi"
import { client } from "@/core/http"
import { answerRequests } from "@/core/http/testing"
import { i18n } from "@/i18n"
import { OverviewAlarmsCard } from "./OverviewAlarmsCard"

afterEach(cleanup)

const device = (id: string) => ({ id, device_id: id, name: `Tent ${id}` }) as DeviceRecord

function show(devices: DeviceRecord[], onReloadDevices = vi.fn()) {
  const cache = new QueryClient({ defaultOptions: { queries: { retry: false } } })
  render(
    <QueryClientProvider client={cache}>
      <OverviewAlarmsCard
        devices={devices}
        isLoading={false}
        isError={false}
        onReloadDevices={onReloadDevices}
      />
    </QueryClientProvider>,
  )
  return screen.getByTestId("ov2-alarms-status")
}

it("lists the alarms it could read beside the failure of the others, and tries those again", async () => {
  let isDown = true
  const alarm = { id: "a", type: "high temperature", active: true }
  const sent = answerRequests(({ line }) =>
    isDown && line.includes("/d2/") ? { status: 500 } : { data: { items: [alarm], total: 1 } },
  )
  const status = show([device("d1"), device("d2")])
  await vi.waitFor(() => expect(status.textContent).toBe(i18n.t("alarms.load_error")))
  fireEvent.click(screen.getByTestId("ov2-alarms-card"))
  expect(screen.getAllByTestId("ov2-global-alarm-a")).toHaveLength(1)

  isDown = false
  sent.length = 0
  fireEvent.click(within(screen.getByRole("alert")).getByRole("button"))
  await vi.waitFor(() => expect(screen.getAllByTestId("ov2-global-alarm-a")).toHaveLength(2))
  expect(sent.map(({ line }) => line)).toEqual(["GET /devices/d2/alarms"])
  expect(status.textContent).toMatch(/^2 · /)
})

it("asks hundreds of devices a few at a time", async () => {
  let open = 0
  let most = 0
  client.defaults.adapter = async (config) => {
    open += 1
    most = Math.max(most, open)
    await new Promise((resolve) => setTimeout(resolve, 1))
    open -= 1
    return { data: { items: [] }, status: 200, statusText: "", headers: {}, config }
  }
  const status = show(Array.from({ length: 30 }, (_, index) => device(`d${index}`)))
  await vi.waitFor(() => expect(status.textContent).toBe(i18n.t("alarms.empty_title")))
  expect(most).toBeLessThan(10)
})

it("never calls it quiet while a device can't be asked", async () => {
  answerRequests(() => ({ data: { items: [], total: 0 } }))
  const status = show([device("d1"), device(" ")])
  await vi.waitFor(() => expect(status.textContent).toBe(i18n.t("alarms.load_error")))
})
