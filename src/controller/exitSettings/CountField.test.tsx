import { render, screen } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { useState } from "react"
import { expect, it } from "vitest"
import { CountField } from "./CountField"

function Minutes() {
  const [value, setValue] = useState(30)
  return (
    <CountField
      id="min"
      label="min"
      value={value}
      max={1439}
      disabled={false}
      onChange={setValue}
    />
  )
}

it("takes whole minutes from a text with a comma, and from other digits", async () => {
  render(<Minutes />)
  const field = screen.getByLabelText<HTMLInputElement>("min")
  for (const [text, minutes] of [
    ["1,5", "1"],
    ["٤٥", "45"],
  ] as const) {
    await userEvent.clear(field)
    await userEvent.type(field, text)
    await userEvent.tab()
    expect(field.value).toBe(minutes)
  }
})
