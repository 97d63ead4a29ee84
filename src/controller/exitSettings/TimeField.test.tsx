import { fireEvent, render, screen } from "@testing-library/react"
import { expect, it, vi } from "vitest"
import { TimeField } from "./TimeField"

it("takes a time when the field is left, and never an empty one", () => {
  const onChange = vi.fn()
  render(<TimeField id="start" label="Start" value="08:15" onChange={onChange} />)
  const field = screen.getByLabelText<HTMLInputElement>("Start")

  fireEvent.change(field, { target: { value: "" } })
  fireEvent.blur(field)
  expect(onChange).not.toHaveBeenCalled()
  expect(field.value).toBe("08:15")

  fireEvent.change(field, { target: { value: "" } })
  fireEvent.change(field, { target: { value: "09:15" } })
  expect(onChange).not.toHaveBeenCalled()
  fireEvent.blur(field)
  expect(onChange).toHaveBeenCalledExactlyOnceWith("09:15")
})
