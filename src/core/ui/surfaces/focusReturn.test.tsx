import { cleanup, render, screen, waitFor } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { useState } from "react"
import { afterEach, expect, it } from "vitest"
import { Panel } from "./Panel"

afterEach(cleanup)

function Row({ staysAfter, hasField }: { staysAfter: boolean; hasField: boolean }) {
  const [isOpen, setIsOpen] = useState(false)
  const [isThere, setIsThere] = useState(true)
  const close = () => {
    setIsThere(staysAfter)
    setIsOpen(false)
  }
  return (
    <main>
      {isThere && (
        <button type="button" onClick={() => setIsOpen(true)}>
          Row
        </button>
      )}
      <Panel open={isOpen} onOpenChange={close} title="Details">
        {/* biome-ignore lint/a11y/noAutofocus: dialogs with one field begin in it. */}
        {hasField && <input autoFocus />}
        <button type="button" onClick={close}>
          Done
        </button>
      </Panel>
    </main>
  )
}

it.each([
  ["the row that opened it", true, false, () => screen.getByRole("button", { name: "Row" })],
  ["it also from a field", true, true, () => screen.getByRole("button", { name: "Row" })],
  ["the screen, when that row is gone", false, false, () => screen.getByRole("main")],
])("a closed panel gives the focus to %s", async (_, staysAfter, hasField, target) => {
  render(<Row staysAfter={staysAfter} hasField={hasField} />)
  await userEvent.click(screen.getByRole("button", { name: "Row" }))
  await userEvent.click(screen.getByRole("button", { name: "Done" }))
  await waitFor(() => expect(document.activeElement).toBe(target()))
})
