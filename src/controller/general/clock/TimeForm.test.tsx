import { render, screen } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { expect, it, vi } from "vitest"
import { TimeForm } from "./TimeForm"

it("sets no clock by a guessed offset when the controller's own couldn't be read", async () => {
  const request = vi.fn()
  const inputs = { deviceId: "d1", blocked: false, busy: false, request, onRequested: vi.fn() }
  render(<TimeForm {...inputs} document={undefined} />)
  await userEvent.click(screen.getAllByRole("radio")[0]!)
  const sync = screen.getByTestId<HTMLButtonElement>("clock-sync-btn")
  expect(sync.disabled).toBe(true)

  await userEvent.selectOptions(screen.getByRole("combobox"), "60")
  expect(sync.disabled).toBe(false)
})
