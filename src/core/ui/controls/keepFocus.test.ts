import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { keepFocusWhileSaving } from "./keepFocus"

let stop = () => {}
const [save, other] = ["Save", "Other"].map((name) => {
  const button = document.createElement("button")
  button.textContent = name
  return button
}) as [HTMLButtonElement, HTMLButtonElement]

beforeEach(() => {
  document.body.append(save, other)
  stop = keepFocusWhileSaving()
  save.focus()
})
afterEach(() => {
  stop()
  document.body.replaceChildren()
})

/** A browser takes the focus from a disabled control by itself. */
async function disableSave() {
  save.blur()
  save.disabled = true
  await Promise.resolve()
}

it("gives a control the focus back that was disabled while it saved", async () => {
  await disableSave()
  expect(document.activeElement).toBe(document.body)
  save.disabled = false
  await vi.waitFor(() => expect(document.activeElement).toBe(save))
})

it("leaves the focus where the user has gone meanwhile", async () => {
  await disableSave()
  other.focus()
  save.disabled = false
  await new Promise((resolve) => setTimeout(resolve))
  expect(document.activeElement).toBe(other)
})
