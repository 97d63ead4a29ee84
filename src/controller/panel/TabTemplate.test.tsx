/*
 * Checks that TabTemplate holds its children back until the form has taken in the report. The form
 * starts at 800 and the report says 950, so any 800 that gets rendered is a stale one.
 */
import { render, screen } from "@testing-library/react"
import { createMemoryRouter, RouterProvider } from "react-router"
import { expect, it } from "vitest"
import { create } from "zustand"
import { TabTemplate } from "./TabTemplate"

const useForm = create(() => ({ target: 800 }))
const report = { target: 950 }
/**
 * Filled while rendering, so it also catches a value that is replaced before the screen can be
 * queried.
 */
const shown = new Set<number>()

function Target({ value }: { value: number }) {
  shown.add(value)
  return <output>{value}</output>
}

function Tab() {
  const { target } = useForm()
  const ignore = () => {}
  return (
    <TabTemplate
      tab="co2"
      data={report}
      isLoading={false}
      isDirty={false}
      hasRemoteUpdatePending={false}
      onHydrate={() => useForm.setState(report)}
      onBlur={ignore}
      onRetry={ignore}
      onReload={ignore}
      onRemoteUpdatePending={ignore}
    >
      <Target value={target} />
    </TabTemplate>
  )
}

it("never shows what the form held before it took in the controller's report", () => {
  render(<RouterProvider router={createMemoryRouter([{ path: "/", element: <Tab /> }])} />)

  expect(screen.getByText("950")).toBeTruthy()
  // The set must hold 950 alone.
  expect([...shown]).toEqual([950])
})
