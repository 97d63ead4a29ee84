import { QueryClient, QueryClientProvider } from "@tanstack/react-query"
import { act, cleanup, renderHook } from "@testing-library/react"
import type { ReactNode } from "react"
import { afterEach, expect, it, vi } from "vitest"
import { type AuthUser, useAuthStore } from "@/core/session"
import { FakeSocket } from "@/live/realtime/testing"
import { deviceAlarmQueries } from "./queries"
import { useAlarmNews } from "./useAlarmNews"

afterEach(cleanup)

it("follows each device, and reads only the alarms of the one that raised one", () => {
  vi.stubGlobal("WebSocket", FakeSocket)
  act(() => useAuthStore.getState().setAuth({ id: "u1", tenant_id: "t1" } as AuthUser, "token"))
  const cache = new QueryClient()
  const devices = ["d1", "d2"]
  const keyOf = (id: string) => deviceAlarmQueries.active(id).queryKey
  for (const id of devices) cache.setQueryData(keyOf(id), { items: [], total: 0 })
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={cache}>{children}</QueryClientProvider>
  )
  renderHook(() => useAlarmNews(devices), { wrapper })
  const socket = FakeSocket.latest()
  socket.connect()
  expect(socket.sent).toMatchObject(devices.map((device_id) => ({ filters: { device_id } })))

  socket.receive({ type: "alarm", device_id: "d2" })
  expect(devices.map((id) => cache.getQueryState(keyOf(id))?.isInvalidated)).toEqual([false, true])
})
