import { cleanup, render, screen, waitFor } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { useState } from "react"
import { afterEach, expect, it } from "vitest"
import { Menu, MenuContent, MenuItem, MenuTrigger } from "./Menu"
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

function RowMenu() {
  const [isOpen, setIsOpen] = useState(false)
  return (
    <main>
      <Menu>
        <MenuTrigger>Actions</MenuTrigger>
        <MenuContent>
          <MenuItem onSelect={() => setIsOpen(true)}>Rename</MenuItem>
        </MenuContent>
      </Menu>
      <Panel open={isOpen} onOpenChange={setIsOpen} title="New name">
        {/* biome-ignore lint/a11y/noAutofocus: dialogs with one field begin in it. */}
        <input autoFocus />
      </Panel>
    </main>
  )
}

it("a panel opened from a menu gives the focus to the menu's button", async () => {
  render(<RowMenu />)
  await userEvent.click(screen.getByRole("button", { name: "Actions" }))
  await userEvent.click(screen.getByRole("menuitem", { name: "Rename" }))
  await userEvent.keyboard("{Escape}")
  const button = await screen.findByRole("button", { name: "Actions" })
  await waitFor(() => expect(document.activeElement).toBe(button))
})
