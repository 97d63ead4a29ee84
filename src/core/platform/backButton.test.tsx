import { renderHook } from "@testing-library/react"
import { expect, it } from "vitest"
import { BACK_EVENT, useBackButton } from "./backButton"

it("closes one covering screen for each press, the last one opened first", () => {
  const closed: string[] = []
  const press = () => !window.dispatchEvent(new CustomEvent(BACK_EVENT, { cancelable: true }))
  const screen = (name: string) =>
    renderHook(({ open }) => useBackButton(open, () => closed.push(name)), {
      initialProps: { open: true },
    })
  const plan = screen("plan")
  const panel = screen("panel")

  press()
  expect(closed).toEqual(["panel"])
  panel.rerender({ open: false })
  press()
  expect(closed).toEqual(["panel", "plan"])
  plan.unmount()
  expect(press()).toBe(false)
})
