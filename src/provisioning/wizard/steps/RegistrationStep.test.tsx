import { act, cleanup, fireEvent, render, screen } from "@testing-library/react"
import { afterEach, expect, it, vi } from "vitest"
import { answerRequests } from "@/core/http/testing"
import { RegistrationStep } from "./RegistrationStep"

afterEach(() => {
  cleanup()
  vi.useRealTimers()
})

it.each([
  ["goes on with a controller that registered late", true],
  ["sets up again one that never did", false],
])("%s", async (_, registersLate) => {
  vi.useFakeTimers()
  let isRegistered = false
  answerRequests(({ line }) => {
    if (!line.includes("provision-status")) return { data: {} }
    return isRegistered
      ? { data: { provisioned: true, session_id: "s1" } }
      : { data: { error: "device_not_seen" } }
  })
  const setUpAgain = vi.fn()
  const show = vi.fn()
  const ignore = () => undefined
  render(
    <RegistrationStep
      deviceMac="7C:9E:BD:10:F0:A1"
      pairingCode="123456"
      stages={{}}
      onStagesChange={show}
      setSubmitting={ignore}
      onClaimed={ignore}
      onSuccess={ignore}
      onSetUpAgain={setUpAgain}
    />,
  )
  const letPass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms))
  await letPass(90_000)
  isRegistered = registersLate
  fireEvent.click(screen.getByRole("button"))
  await letPass(100)
  await letPass(10_000)
  const status = registersLate ? "success" : "error"
  expect(show.mock.lastCall?.[0].waitProvision).toMatchObject({ status })
  expect(setUpAgain).toHaveBeenCalledTimes(registersLate ? 0 : 1)
})
