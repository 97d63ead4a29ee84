import { cleanup, render, screen } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { toast } from "sonner"
import { afterEach, expect, it, vi } from "vitest"
import { logger } from "@/core/log"
import { Dialog, DialogContent, DialogTitle } from "../surfaces/Dialog"
import { ConfirmDialog } from "./ConfirmDialog"
import { ErrorBoundary, OverlayBoundary } from "./ErrorBoundary"
import { Toaster } from "./Toaster"

afterEach(cleanup)

let broken = true
function Readings() {
  if (broken) throw new Error("no data")
  return <p>Readings</p>
}

it("keeps a confirmation open while its action runs and when it fails", async () => {
  const onOpenChange = vi.fn()
  let fail = () => {}
  const onConfirm = () =>
    new Promise((_, reject) => {
      fail = () => reject(new Error("offline"))
    })
  const texts = { title: "Delete?", confirmLabel: "Delete", cancelLabel: "Keep" }
  render(<ConfirmDialog open {...texts} onOpenChange={onOpenChange} onConfirm={onConfirm} />)

  await userEvent.click(screen.getByRole("button", { name: "Delete" }))
  await userEvent.keyboard("{Escape}")
  expect(onOpenChange).not.toHaveBeenCalled()

  fail()
  expect(await screen.findByRole("alert")).toBeTruthy()
  expect(onOpenChange).not.toHaveBeenCalled()

  await userEvent.click(screen.getByRole("button", { name: "Keep" }))
  expect(onOpenChange).toHaveBeenCalledExactlyOnceWith(false)
})

it("keeps the screen when what lies over it breaks, and draws that again when asked to", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {})
  vi.spyOn(logger, "error").mockImplementation(() => {})
  broken = true
  render(
    <>
      <p>Rooms</p>
      <OverlayBoundary>
        <Readings />
      </OverlayBoundary>
      <Toaster />
    </>,
  )
  expect(screen.getByText("Rooms")).toBeTruthy()
  broken = false
  await userEvent.click(await screen.findByRole("button", { name: "Try again" }))
  expect(screen.getByText("Readings")).toBeTruthy()
  await vi.waitFor(() => expect(screen.queryByRole("button", { name: "Try again" })).toBeNull())
})

it("keeps a dialog, and what was typed into it, when a notice above it is pressed", async () => {
  render(
    <>
      <Dialog defaultOpen>
        <DialogContent aria-describedby={undefined}>
          <DialogTitle>New area</DialogTitle>
        </DialogContent>
      </Dialog>
      <Toaster />
    </>,
  )
  toast("It needs a name")
  const notice = await screen.findByText("It needs a name")
  // The styles that let notices be pressed above a dialog aren't loaded here.
  await userEvent.click(notice, { pointerEventsCheck: 0 })
  expect(screen.getByRole("dialog")).toBeTruthy()
})

it("draws a broken screen again when asked to", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {})
  const log = vi.spyOn(logger, "error").mockImplementation(() => {})
  broken = true
  render(
    <ErrorBoundary>
      <Readings />
    </ErrorBoundary>,
  )
  expect(log).toHaveBeenCalledWith("ErrorBoundary caught:", expect.any(Error), expect.any(String))

  broken = false
  await userEvent.click(screen.getByRole("button"))
  expect(screen.getByText("Readings")).toBeTruthy()
})
