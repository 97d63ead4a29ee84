import { act, render, screen } from "@testing-library/react"
import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { DepartureDialog } from "./DepartureDialog"

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const ignore = () => {}
const question = (open: boolean, hasFailed = false) => (
  <DepartureDialog open={open} hasFailed={hasFailed} onWait={ignore} onContinue={ignore} />
)
const isAsked = () => screen.queryByTestId("departure-dialog") !== null
const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms))

it("asks about a change only when saving it takes long or has failed", async () => {
  const { rerender } = render(question(true))
  await wait(900)
  expect(isAsked()).toBe(false)
  rerender(question(false))
  await wait(900)
  rerender(question(true))
  expect(isAsked()).toBe(false)
  await wait(1000)
  expect(isAsked()).toBe(true)

  rerender(question(false))
  await wait(500)
  rerender(question(true, true))
  expect(isAsked()).toBe(true)
})
