import { fireEvent, render, screen, waitFor } from "@testing-library/react"
import { expect, it, vi } from "vitest"
import type { OrganizerTaskView } from "@/organizer/items/queries"
import type { TimelineItem } from "@/organizer/items/schedule"
import { TimelineClipDetailSheet } from "./TimelineClipDetailSheet"

const taskNamed = (name: string) =>
  ({
    id: "t1",
    kind: "task",
    title: name,
    description: "Two litres",
    start: new Date("2026-03-10T10:00:07Z"),
    durationMin: 30,
    state: "pending",
    raw: { name, description: "Two litres", completed: false } as OrganizerTaskView,
  }) as TimelineItem

it("keeps what is typed while another window renames or deletes the item, and writes only that", async () => {
  const saveEdit = vi.fn(() => Promise.reject(new Error("deleted")))
  const actions = { saveEdit, toggleDone: vi.fn(), remove: vi.fn() }
  const sheet = (item: TimelineItem | null) => (
    <TimelineClipDetailSheet item={item} onClose={() => undefined} actions={actions} />
  )
  const { rerender } = render(sheet(taskNamed("Water")))
  fireEvent.click(screen.getByTestId("action-edit"))
  const field = screen.getByTestId("edit-description-input")
  fireEvent.change(field, { target: { value: "Three litres" } })

  rerender(sheet(taskNamed("Water the mothers")))
  rerender(sheet(null))
  fireEvent.click(screen.getByTestId("edit-save-btn"))
  await waitFor(() =>
    expect(saveEdit).toHaveBeenCalledWith(expect.anything(), {
      taskPayload: { description: "Three litres" },
    }),
  )
  expect(field).toHaveProperty("value", "Three litres")

  fireEvent.click(screen.getByTestId("edit-cancel-btn"))
  await waitFor(() => expect(screen.queryByTestId("timeline-clip-detail-sheet")).toBeNull())
})
