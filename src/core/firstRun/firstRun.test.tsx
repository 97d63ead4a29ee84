/*
 * Drives the first-run gate through its buttons and checks what the user sees and what is stored.
 * The gate reads two shared stores and a window global, so each test sets the state it needs and
 * the hooks put it back.
 */
import { act, cleanup, render, screen, waitFor } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { afterEach, beforeEach, expect, it } from "vitest"
import { answerRequests } from "@/core/http/testing"
import { useTermsGateStore } from "@/core/terms"
import { Dialog, DialogContent, DialogTitle } from "@/core/ui"
import { FirstRunGate } from "./FirstRunGate"
import { useFirstRunStore } from "./store"

// getInitialState holds the defaults, not values restored from storage, so an acceptance saved by
// one test cannot leak into the next.
beforeEach(() => useFirstRunStore.setState(useFirstRunStore.getInitialState()))
// The tree is unmounted first, so the resets below do not re-render a mounted gate.
afterEach(() => {
  cleanup()
  window.caldrimoDesktop = undefined
  useTermsGateStore.getState().reset()
})

/**
 * Looks the button up at each call, since every step replaces the last; getByRole throws unless
 * exactly one matches.
 */
const press = (name: string | RegExp) => userEvent.click(screen.getByRole("button", { name }))

it("leads through the agreement, the notes of a new version and the onboarding", async () => {
  // The version needs an entry in the notes table, or the "Got it" step has nothing to show.
  window.caldrimoDesktop = { isDesktop: true, getVersion: () => "1.0.6" }
  const { container } = render(<FirstRunGate />)

  // Escape must not get past the agreement: Continue is still there afterwards, and disabled until
  // the box is ticked.
  await userEvent.keyboard("{Escape}")
  expect(screen.getByRole("button", { name: "Continue" })).toHaveProperty("disabled", true)
  await userEvent.click(screen.getByRole("checkbox"))
  await press("Continue")

  // This text occurs only in the 1.0.6 notes.
  screen.getByText(/gdebi-gtk/)
  await press("Got it")
  await press("Next")
  await press("Next")
  await press("Start growing")

  expect(screen.queryByRole("dialog")).toBeNull()
  expect(container.textContent).toBe("")
  // Reads the raw record, so a changed key, field or version number fails here.
  expect(JSON.parse(localStorage.getItem("caldrimo-firstrun-storage")!)).toEqual({
    version: 0,
    state: {
      eulaAcceptedVersion: "1.3",
      eulaAcceptedAt: expect.stringMatching(/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/),
      onboardingDone: true,
      lastSeenVersion: "1.0.6",
    },
  })
})

it("asks again for an agreement of an older version", () => {
  // With onboarding done, only the difference between 1.2 and the current 1.3 can bring the
  // checkbox back.
  useFirstRunStore.setState({ eulaAcceptedVersion: "1.2", onboardingDone: true })
  render(<FirstRunGate />)
  screen.getByRole("checkbox")
})

it("lets demanded terms be accepted above an open dialog, after a failure too", async () => {
  useFirstRunStore.setState({ eulaAcceptedVersion: "1.3", onboardingDone: true })
  // The handler reads this variable at each request, so changing it later turns failure into
  // success.
  let status = 500
  const sent = answerRequests(() => ({ status }))
  render(
    <>
      <Dialog defaultOpen>
        <DialogContent aria-describedby={undefined}>
          <DialogTitle>Rename</DialogTitle>
        </DialogContent>
      </Dialog>
      <FirstRunGate />
    </>,
  )
  let wait: Promise<unknown> = Promise.resolve()
  // The braces keep the promise from being returned to act, which would otherwise wait for an
  // acceptance that comes only later.
  act(() => {
    wait = useTermsGateStore.getState().requireReaccept()
  })
  const gate = await screen.findByRole("alertdialog")
  // Focus has to leave the Rename dialog, which was open first.
  expect(gate.contains(document.activeElement)).toBe(true)

  await userEvent.click(screen.getByRole("button", { name: "Terms of Use" }))
  await userEvent.click(screen.getByRole("button", { name: "Close" }))

  // Queried afresh each time, so no check relies on an element a re-render has replaced.
  const accept = () => screen.getByTestId<HTMLButtonElement>("terms-reaccept-accept")
  await userEvent.click(accept())
  // After the 500 the button must become usable again, or the user would be stuck.
  await waitFor(() => expect(accept().disabled).toBe(false))
  status = 200
  await userEvent.click(accept())

  expect(await wait).toBe("accepted")
  expect(sent.at(-1)).toMatchObject({
    line: "PUT /consent",
    body: { items: [{ consent_type: "terms", granted: true }] },
  })
  // getByRole skips hidden elements, so this also shows that the older dialog is accessible again.
  const rename = screen.getByRole("dialog", { name: "Rename" })
  await waitFor(() => expect(rename.contains(document.activeElement)).toBe(true))
})
