import { QueryClient, QueryClientProvider } from "@tanstack/react-query"
import { act, cleanup, renderHook } from "@testing-library/react"
import type { ReactNode } from "react"
import { afterEach, expect, it, vi } from "vitest"
import { answerRequests } from "@/core/http/testing"
import { useOverviewDevices } from "./useOverviewDevices"

afterEach(() => {
  cleanup()
  vi.useRealTimers()
})

it("gets over a failed reading of the list by itself", async () => {
  vi.useFakeTimers()
  let isDown = false
  answerRequests(({ line }) => {
    if (!line.includes("/devices/mvp")) return { data: { items: [] } }
    return isDown ? { status: 503 } : { data: [{ id: "d1", device_id: "d1", name: "Tent" }] }
  })
  const cache = new QueryClient({ defaultOptions: { queries: { retry: false } } })
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={cache}>{children}</QueryClientProvider>
  )
  const { result } = renderHook(useOverviewDevices, { wrapper })
  await act(() => vi.advanceTimersByTimeAsync(1000))
  expect(result.current.views).toHaveLength(1)

  isDown = true
  await act(() => cache.refetchQueries())
  await act(() => vi.advanceTimersByTimeAsync(1000))
  expect(result.current.isError).toBe(true)
  isDown = false
  await act(() => vi.advanceTimersByTimeAsync(60_000))
  expect(result.current.isError).toBe(false)
})
