import { render, screen } from "@testing-library/react"
import { expect, it } from "vitest"
import { PROFILE_OPTIONS } from "./exitOptions"
import { OptionPicker } from "./OptionPicker"

it("shows what the controller has, even where the app would not offer it", () => {
  const options = PROFILE_OPTIONS.filter(({ value }) => value !== "fan_in")
  const rest = { name: "e3_profile", idOf: String, disabled: false, onChange: () => {} }
  render(<OptionPicker label="Assign to" value="fan_in" options={options} {...rest} />)
  expect(screen.getByLabelText<HTMLSelectElement>("Assign to").value).toBe("fan_in")
})
