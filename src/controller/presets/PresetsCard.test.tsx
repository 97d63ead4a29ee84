import { QueryClient, QueryClientProvider } from "@tanstack/react-query"
import { render, screen } from "@testing-library/react"
import { expect, it } from "vitest"
import { answerRequests } from "@/core/http/testing"
import { useDashboardTelemetryStore } from "@/live/telemetry"
import { PresetsCard } from "./PresetsCard"

it("saves nothing into a preset that the controller has yet to take", async () => {
  let active_state = "unconfirmed"
  const presets = [{ id: "p1", name: "Bloom", payload: {}, is_active: true, is_default: false }]
  answerRequests(() => ({ data: { presets, active_preset_id: "p1", active_state } }))
  useDashboardTelemetryStore.setState({ telemetry: { wifi_rssi: -50 } })
  const cache = new QueryClient()
  render(
    <QueryClientProvider client={cache}>
      <PresetsCard deviceId="d1" />
    </QueryClientProvider>,
  )
  const save = () => screen.getByTestId<HTMLButtonElement>("presets-save-current")
  await screen.findByTestId("presets-unconfirmed")
  expect(save().disabled).toBe(true)

  active_state = "modified"
  await cache.invalidateQueries()
  await screen.findByTestId("presets-modified")
  expect(save().disabled).toBe(false)
})
