import { cleanup, render, screen, waitFor } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from "vitest"
import { useAuthStore } from "@/core/session"
import { textsReady } from "@/i18n"
import { AreasBlockedBanner } from "./AreasBanner"
import { type AreasStatus, useAreasStatusStore } from "./status"

const show = (status: AreasStatus) => useAreasStatusStore.getState().set(status)

// The banner loads the updater on first use, which takes a busy machine seconds.
beforeAll(() => Promise.all([textsReady, import("@/core/liveUpdate")]))
afterEach(cleanup)
beforeEach(() => {
  vi.spyOn(console, "warn").mockImplementation(() => undefined)
  // Signed in on a host whose database doesn't open: there are no workers here.
  useAuthStore.getState().setAuth({ id: "ana", tenant_id: "tent-1" }, "header.of-ana.signature")
})

describe("the areas banner", () => {
  it.each([
    ["error", "Retry", /Couldn't open it/],
    ["schema-too-new", "Check for updates", /Could not check for updates/],
  ] as const)("says how its way out of %s ended and can be tried again", async (...row) => {
    const [reason, action, failure] = row
    show({ kind: "blocked", reason, detail: "" })
    render(<AreasBlockedBanner />)
    await userEvent.click(screen.getByRole("button", { name: action }))
    expect(await screen.findByText(failure)).toBeDefined()
    await waitFor(() =>
      expect(screen.getByRole("button", { name: action })).toHaveProperty("disabled", false),
    )

    show({ kind: "open" })
    await waitFor(() => expect(screen.queryByRole("alert")).toBeNull())
  })
})
