import { act, cleanup, fireEvent, render, screen } from "@testing-library/react"
import { useState } from "react"
import { createMemoryRouter, Link, RouterProvider, useLocation } from "react-router"
import { afterEach, expect, it } from "vitest"
import { UnsavedQuestion } from "./UnsavedQuestion"
import { useUnsaved } from "./unsaved"
import { useGuardedRouter } from "./useGuardedRouter"

afterEach(cleanup)

function Form() {
  useUnsaved(true)
  return <p>A form</p>
}

function App() {
  useGuardedRouter()
  const { pathname, search } = useLocation()
  return (
    <>
      <Link to="/notes">Notes</Link>
      {pathname + search !== "/notes" && [<Form key="1" />, <Form key="2" />]}
      <UnsavedQuestion />
    </>
  )
}

const press = (text: string) => act(async () => void fireEvent.click(screen.getByText(text)))

it.each(["/", "/notes?view=another"])("asks once before two forms at %s are lost", async (from) => {
  const router = createMemoryRouter([{ path: "*", element: <App /> }], { initialEntries: [from] })
  render(<RouterProvider router={router} />)
  await press("Notes")
  await press("Cancel")
  expect(screen.getAllByText("A form")).toHaveLength(2)
  await press("Notes")
  await press("Close")
  expect(screen.queryByText("A form")).toBeNull()
  expect(screen.queryByRole("alertdialog")).toBeNull()
})

function Sheet({ isUnsaved }: { isUnsaved: boolean }) {
  const [isOpen, setOpen] = useState(true)
  const askToClose = useUnsaved(isOpen && isUnsaved)
  return (
    isOpen && (
      <button type="button" onClick={() => askToClose(() => setOpen(false))}>
        Done
      </button>
    )
  )
}

it.each([true, false])("asks who closes a sheet about that sheet alone: %s", async (isUnsaved) => {
  render([<Form key="1" />, <Sheet key="2" isUnsaved={isUnsaved} />, <UnsavedQuestion key="3" />])
  await press("Done")
  expect(screen.queryByRole("alertdialog") !== null).toBe(isUnsaved)
  if (isUnsaved) await press("Close")
  expect(screen.queryByText("Done")).toBeNull()
})

it("forgets what it asked when the session ends: the next one begins where it left off", async () => {
  const router = createMemoryRouter([{ path: "*", element: <App /> }])
  const { unmount } = render(<RouterProvider router={router} />)
  await press("Notes")
  unmount()
  render(<RouterProvider router={router} />)
  expect(screen.getAllByText("A form")).toHaveLength(2)
  expect(screen.queryByRole("alertdialog")).toBeNull()
})
