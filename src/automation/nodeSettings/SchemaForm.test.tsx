import { cleanup, render, screen } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { useState } from "react"
import { afterEach, expect, it } from "vitest"
import type { SettingsSchema } from "@/automation/flows"
import { SchemaForm } from "./SchemaForm"

afterEach(cleanup)

let settings: Record<string, unknown>
function Form(props: { capabilityId: string; schema?: SettingsSchema; stored?: object }) {
  const [values, setValues] = useState<Record<string, unknown>>({ ...props.stored })
  settings = values
  return (
    <SchemaForm
      schema={props.schema ?? {}}
      capabilityId={props.capabilityId}
      values={values}
      onChange={(key, value) => setValues((now) => ({ ...now, [key]: value }))}
    />
  )
}

it("sets the fan's day and night together, and apart in the other mode", async () => {
  const schema = { properties: { active_temp_set: { type: "number" } } }
  render(<Form capabilityId="logic.fan" schema={schema} />)

  await userEvent.type(screen.getByTestId("logic-field-active_temp_set"), "26")
  expect(settings).toEqual({ active_temp_set: 26, idle_temp_set: 26 })
  await userEvent.clear(screen.getByTestId("logic-field-active_temp_set"))
  expect(settings).toEqual({ active_temp_set: null, idle_temp_set: null })

  await userEvent.click(screen.getByTestId("logic-mode-DIA_NOCHE"))
  await userEvent.type(screen.getByTestId("logic-field-active_temp_set"), "24")
  expect(settings).toEqual({ _mode: "DIA_NOCHE", active_temp_set: 24, idle_temp_set: null })
})

it("lets a number with a zero behind its point be typed", async () => {
  const schema = { properties: { target: { type: "number" } } }
  render(<Form capabilityId="logic.thermostat" schema={schema} />)
  await userEvent.type(screen.getByTestId("logic-field-target"), "1.05")
  expect(settings.target).toBe(1.05)
})

it("keeps a list of time ranges", async () => {
  const schema = { properties: { ranges: { type: "array" } } }
  const stored = { ranges: ["08:00:00-18:00:00"] }
  render(<Form capabilityId="schedule.window" schema={schema} stored={stored} />)
  await userEvent.click(screen.getByTestId("logic-field-ranges-add"))
  await userEvent.type(screen.getByTestId("logic-field-ranges-1"), "20:00")
  expect(settings.ranges).toEqual(["08:00:00-18:00:00", "20:00"])
  await userEvent.click(screen.getByTestId("logic-field-ranges-remove-0"))
  expect(settings.ranges).toEqual(["20:00"])
})

it("shows what applies while nothing is entered", async () => {
  const properties = {
    max_speed: { type: "number", default: 100 },
    keep_min_speed: { type: "boolean", default: true },
  }
  render(<Form capabilityId="logic.new" schema={{ properties }} />)
  const speed = screen.getByTestId<HTMLInputElement>("logic-field-max_speed")
  const keeps = screen.getByTestId<HTMLInputElement>("logic-field-keep_min_speed")
  expect([speed.placeholder, keeps.checked]).toEqual(["100", true])
  await userEvent.type(speed, "5")
  await userEvent.clear(speed)
  await userEvent.click(keeps)
  expect([speed.placeholder, keeps.checked]).toEqual(["100", false])
})

it("shows the limits of a number without a unit, and what has nothing to set", () => {
  const properties = { fine_tuning: { type: "number", minimum: 0, maximum: 100 } }
  render(<Form capabilityId="logic.new" schema={{ properties }} />)
  expect(screen.getByLabelText("fine tuning (0…100)")).toBeTruthy()
  cleanup()
  render(<Form capabilityId="logic.gate" />)
  expect(screen.getByText("This element has no configurable parameters.")).toBeTruthy()
})
