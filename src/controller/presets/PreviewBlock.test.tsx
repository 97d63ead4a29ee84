import { render, screen } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { expect, it, vi } from "vitest"
import { useFanForm } from "@/controller/fields"
import { PreviewBlock } from "./PreviewBlock"

it("applies nothing while a form of the controller holds an unsaved edit", async () => {
  const run = vi.fn().mockResolvedValue(true)
  render(
    <PreviewBlock
      preset={{ id: "p1", name: "Bloom", payload: {}, is_active: false, is_default: false }}
      deviceId="CAL-1"
      asBar
      online
      controlsDisabled={false}
      run={run}
      onReturn={() => {}}
    />,
  )
  const fan = useFanForm("CAL-1").getState()
  fan.hydrateReported({ fan_temp_day: 24 })
  fan.setValue("fan_temp_day", 30)
  await userEvent.click(screen.getByTestId("preset-apply-selected"))
  expect(run).not.toHaveBeenCalled()

  fan.reset({ fan_temp_day: 24 })
  await userEvent.click(screen.getByTestId("preset-apply-selected"))
  expect(run).toHaveBeenCalledOnce()
})
