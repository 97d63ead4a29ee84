import { act, renderHook } from "@testing-library/react"
import { toast } from "sonner"
import { beforeEach, expect, it, vi } from "vitest"
import { client } from "@/core/http"
import { useControllerControls } from "./useControllerControls"

const sent = vi.fn()
let answer: (status: string) => void

beforeEach(() => {
  sent.mockReset()
  client.defaults.adapter = async (config) => {
    const ok = (data: object) => ({ data, status: 200, statusText: "", headers: {}, config })
    if (config.method === "post") {
      sent(JSON.parse(config.data))
      return ok({ command_id: "c" })
    }
    return new Promise((resolve) => {
      answer = (status) => resolve(ok({ status }))
    })
  }
})

const relays = [
  { id: 1, label: "Relay 1", on: true },
  { id: 2, label: "Relay 2", on: undefined },
]
const controls = () => renderHook(() => useControllerControls("d1", relays)).result

it("switches one relay at a time, to the opposite of what the controller reported", async () => {
  const result = controls()
  await act(async () => {
    void result.current.toggleRelay(2)
    void result.current.toggleRelay(1)
    void result.current.toggleRelay(1)
  })
  await vi.waitFor(() => expect(sent).toHaveBeenCalled())
  expect(sent.mock.calls).toEqual([[{ action: "set_relay", channel: 1, value: false }]])
  expect(result.current.isSaving).toBe(true)

  const error = vi.spyOn(toast, "error")
  await vi.waitFor(() => expect(answer).toBeDefined())
  await act(async () => answer("failed"))
  await vi.waitFor(() => expect(result.current.isSaving).toBe(false))
  expect(error).toHaveBeenCalledWith(expect.stringContaining("failed"))
})

it("says that a command was never confirmed", async () => {
  vi.useFakeTimers()
  const warning = vi.spyOn(toast, "warning")
  const result = controls()
  await act(() => {
    void result.current.toggleRelay(1)
    return vi.advanceTimersByTimeAsync(100)
  })
  for (let second = 0; second < 13; second++) {
    answer("pending")
    await act(() => vi.advanceTimersByTimeAsync(1000))
  }
  expect(warning).toHaveBeenCalledTimes(1)
  expect(result.current.isSaving).toBe(false)
  vi.useRealTimers()
})
