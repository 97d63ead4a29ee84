import { Capacitor } from "@capacitor/core"
import { act, cleanup, fireEvent, render, screen, waitFor, within } from "@testing-library/react"
import { createMemoryRouter, RouterProvider } from "react-router"
import { toast } from "sonner"
import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { UnsavedQuestion } from "@/core/navigation"
import { useAuthStore } from "@/core/session"
import type { SqlExecutor } from "@/core/sqlite"
import { bumpOrganizerVersion, getOpenOrganizer, openRealOrganizer } from "@/organizer/data/runtime"
import type { OrganizerScope } from "@/organizer/data/scope"
import { openTestOrganizerDatabase } from "@/organizer/data/store/testing"
import { OrganizerPage } from "./OrganizerPage"

const host = vi.hoisted(
  () => ({ disk: new Map() }) as { db: SqlExecutor; disk: Map<string, object> },
)

vi.mock("@/core/storage", async (load) => {
  const write = async (changes: typeof host.disk) => {
    for (const [key, value] of changes) value ? host.disk.set(key, value) : host.disk.delete(key)
  }
  const durableTable = () => ({ readAll: async () => new Map(host.disk), write })
  return { ...(await load<object>()), durableTable }
})

// A real database in memory stands in for the one of the host.
vi.mock("../../data/runtime/openDatabase", async () => {
  const { openTestOrganizer } = await import("@/organizer/data/store/testing")
  return {
    openOrganizerDatabase: async (scope: OrganizerScope, isCurrent: () => boolean) =>
      (await openTestOrganizer({ isCurrent }, scope, host.db)).store,
    closeOrganizerDatabase: async () => undefined,
  }
})

beforeEach(async () => {
  vi.spyOn(console, "warn").mockImplementation(() => undefined)
  host.db = await openTestOrganizerDatabase()
  await act(async () => {
    useAuthStore.setState({ user: null })
    await openRealOrganizer()
    useAuthStore.setState({ user: { id: "ana", tenant_id: "greenhouse" } })
    await openRealOrganizer()
  })
  await (await getOpenOrganizer())!.legacy.startEmpty()
})
afterEach(() => {
  cleanup()
  vi.restoreAllMocks()
})

function show(view = "tasks", state?: unknown) {
  const element = [<OrganizerPage key="page" />, <UnsavedQuestion key="question" />]
  const router = createMemoryRouter([{ path: "/organizer", element }], {
    initialEntries: [{ pathname: "/organizer", search: `?view=${view}`, state }],
  })
  render(<RouterProvider router={router} />)
  return router
}

const type = (testId: string, value: string) =>
  fireEvent.change(screen.getByTestId(testId), { target: { value } })

async function fillTask(name: string) {
  fireEvent.click(await screen.findByTestId("add-task-btn"))
  type("task-name", name)
  type("task-desc", "Two litres each")
  type("task-due", new Date().toISOString().slice(0, 16))
  fireEvent.click(screen.getByTestId("task-submit"))
}

it("doesn't ask again for a choice that was made, not even for a moment", async () => {
  const seen: string[] = []
  const observer = new MutationObserver(() => seen.push(document.body.innerHTML))
  observer.observe(document.body, { childList: true, subtree: true })
  show()
  await screen.findByTestId("tasks-count")
  observer.disconnect()
  expect(seen.join()).toContain("organizer-opening")
  expect(seen.join()).not.toContain("organizer-legacy-transition")
})

it("keeps what was typed until it is saved", async () => {
  const failure = vi.spyOn(toast, "error")
  show()
  const tooLong = "x".repeat(256)
  await fillTask(tooLong)
  await waitFor(() => expect(failure).toHaveBeenCalledWith("Could not create task."))
  expect(screen.getByTestId("task-name")).toHaveProperty("value", tooLong)

  type("task-name", "Water")
  fireEvent.click(screen.getByTestId("task-submit"))
  await waitFor(() => expect(screen.queryByTestId("task-name")).toBeNull())
  expect((await screen.findByTestId("task-card")).textContent).toContain("Water")
  fireEvent.click(screen.getByTestId("add-task-btn"))
  expect(screen.getByTestId("task-name")).toHaveProperty("value", "")
})

it("keeps the next one that is typed while a closed dialog's save still runs", async () => {
  show()
  await fillTask("Water")
  fireEvent.click(screen.getByRole("button", { name: "Cancel" }))
  const question = within(screen.getByTestId("unsaved-confirm"))
  fireEvent.click(question.getByRole("button", { name: "Close" }))
  fireEvent.click(screen.getByTestId("add-task-btn"))
  type("task-name", "Feed")
  await screen.findByTestId("task-card")
  expect(screen.getByTestId("task-name")).toHaveProperty("value", "Feed")
})

it("keeps the page, and what is typed on it, while the organizer can't be read again", async () => {
  show()
  fireEvent.click(await screen.findByTestId("add-task-btn"))
  type("task-name", "Water")
  await host.db.run("ALTER TABLE scopes RENAME TO lost")
  const warned = vi.spyOn(console, "warn").mockImplementation(() => undefined)
  await act(bumpOrganizerVersion)
  await waitFor(() => expect(warned).toHaveBeenCalled())
  await act(async () => undefined)
  expect(screen.getByTestId("task-name")).toHaveProperty("value", "Water")
})

it("saves a note's new title without undoing what another window wrote into it", async () => {
  const store = (await getOpenOrganizer())!
  const { id } = await store.notes.create({ content: "Mites" })
  show("notes")
  fireEvent.click(await screen.findByTestId("note-edit-btn"))
  type("note-title-input", "Tent 2")
  await store.notes.update(id, { content: "Mites, sprayed on Monday" })
  fireEvent.click(screen.getByTestId("note-submit"))
  await waitFor(() => expect(screen.queryByTestId("note-submit")).toBeNull())
  expect(await store.notes.get(id)).toMatchObject({
    title: "Tent 2",
    content: "Mites, sprayed on Monday",
  })
})

it.each([
  { change: "rewrites", theirs: "Mites, sprayed" },
  { change: "deletes", theirs: null },
])("keeps what is typed while another window $change the note", async ({ theirs }) => {
  const store = (await getOpenOrganizer())!
  const { id } = await store.notes.create({ content: "Mites" })
  show("notes")
  fireEvent.click(await screen.findByTestId("note-edit-btn"))
  type("note-content-input", "Mites, also in tent 3")
  await (theirs ? store.notes.update(id, { content: theirs }) : store.notes.delete(id))
  fireEvent.click(screen.getByTestId("note-submit"))
  fireEvent.click(screen.getByTestId("note-submit"))
  await waitFor(() => expect(screen.queryByTestId("note-submit")).toBeNull())
  const kept = (await store.notes.list()).map(({ content }) => content).sort()
  expect(kept).toEqual(["Mites, also in tent 3", theirs].filter(Boolean))
})

it("opens what was being written when the phone ended the app, until it is closed", async () => {
  vi.spyOn(Capacitor, "isNativePlatform").mockReturnValue(true)
  function startAgain() {
    const disk = [...host.disk]
    cleanup()
    host.disk = new Map(disk)
    show("notes")
  }
  show("notes")
  fireEvent.click(await screen.findByTestId("add-note-btn"))
  type("note-content-input", "Mites on the third tent")

  startAgain()
  const kept = await screen.findByTestId("note-content-input")
  expect(kept).toHaveProperty("value", "Mites on the third tent")
  fireEvent.click(screen.getByTestId("note-submit"))
  await waitFor(() => expect(screen.queryByTestId("note-submit")).toBeNull())

  startAgain()
  await screen.findByTestId("note-card")
  expect(screen.queryByTestId("note-submit")).toBeNull()
  fireEvent.click(screen.getByTestId("add-note-btn"))

  startAgain()
  await screen.findByTestId("note-card")
  expect(screen.queryByTestId("note-submit")).toBeNull()
})

it("deletes one task, once that is confirmed, however often its buttons are pressed", async () => {
  const failure = vi.spyOn(toast, "error")
  const store = (await getOpenOrganizer())!
  for (const name of ["First", "Second"]) {
    await store.tasks.create({ name, description: "Water", due_at: new Date() })
  }
  show()
  const [card] = await screen.findAllByTestId("task-card")
  const bin = within(card!).getByTestId("task-delete-btn")
  fireEvent.click(bin)
  fireEvent.click(bin)
  const question = await screen.findByRole("alertdialog")
  expect(question.textContent).toContain(card!.getAttribute("aria-label"))
  expect(await store.tasks.list()).toHaveLength(2)
  const confirm = within(question).getByRole("button", { name: "Delete" })
  fireEvent.click(confirm)
  fireEvent.click(confirm)
  await waitFor(() => expect(screen.getAllByTestId("task-card")).toHaveLength(1))
  expect(await store.tasks.list()).toHaveLength(1)
  expect(failure).not.toHaveBeenCalled()
})

it("says that tasks couldn't be read, and never that there are none", async () => {
  await host.db.run("ALTER TABLE tasks RENAME TO lost")
  show()
  const alert = await within(await screen.findByTestId("tasks-tab")).findByRole("alert")
  expect(screen.getByTestId("organizer-page").textContent).not.toContain("No tasks")

  await host.db.run("ALTER TABLE lost RENAME TO tasks")
  fireEvent.click(within(alert).getByRole("button"))
  // The count stands there empty while the tasks are read again.
  await waitFor(() => expect(screen.getByTestId("tasks-count").textContent).toBe("No tasks."))
})

it("counts a month only once its items are read", async () => {
  const store = (await getOpenOrganizer())!
  const inHalfAYear = new Date()
  inHalfAYear.setMonth(inHalfAYear.getMonth() + 6, 15)
  await store.events.create({ description: "Harvest", starts_at: inHalfAYear })
  show("calendar")
  await screen.findByText("0 items this month")
  for (let month = 0; month < 6; month++) fireEvent.click(screen.getByTestId("calendar-month-next"))
  expect(screen.getByTestId("calendar-month-count").textContent).toBe("")
  await screen.findByText("1 item this month")
  expect(screen.getByTestId("cal-dot-pending")).toBeDefined()
})

it("lists what is still to be done however far away, but not what was done long ago", async () => {
  const store = (await getOpenOrganizer())!
  const inDays = (days: number) => new Date(Date.now() + days * 86_400_000)
  const description = "Flower tent"
  await store.tasks.create({ name: "Harvest", description, due_at: inDays(200) })
  await store.tasks.create({ name: "Forgotten", description, due_at: inDays(-200) })
  await store.tasks.create({ name: "Past", description, due_at: inDays(-200), completed: true })
  await store.tasks.create({ name: "Done", description, due_at: inDays(-1), completed: true })
  show()
  const cards = await screen.findAllByTestId("task-card")
  expect(cards.map((card) => card.getAttribute("aria-label"))).toEqual([
    "Forgotten",
    "Done",
    "Harvest",
  ])
})

it("shows a far day that was picked in the calendar, and then the present again", async () => {
  vi.spyOn(HTMLElement.prototype, "clientHeight", "get").mockReturnValue(800)
  const store = (await getOpenOrganizer())!
  const day = new Date()
  day.setMonth(day.getMonth() + 8, 15)
  await store.events.create({ description: "Harvest", starts_at: day })
  await store.events.create({ description: "Seeds arrive", starts_at: new Date() })
  const router = show("timeline", { day: day.getTime() })
  expect((await screen.findByTestId("timeline-clip")).textContent).toContain("Harvest")
  await act(() => router.navigate("/organizer"))
  expect((await screen.findByTestId("timeline-clip")).textContent).toContain("Seeds arrive")
  type("timeline-search-input", "harvest")
  fireEvent.click(screen.getByRole("option"))
  expect(screen.getByTestId("timeline-clip-detail-sheet").textContent).toContain("Harvest")
})

it("shows the other tasks beside one whose time can't be", async () => {
  const store = (await getOpenOrganizer())!
  for (const name of ["Damaged", "Water"]) {
    await store.tasks.create({ name, description: "Two litres", due_at: new Date() })
  }
  await host.db.run(
    "UPDATE tasks SET due_at = '2026-99-99T99:99:99.000000Z' WHERE name = 'Damaged'",
  )
  show()
  expect((await screen.findByTestId("task-card")).textContent).toContain("Water")
})

it("turns the calendar's page with the month", async () => {
  vi.useFakeTimers({ toFake: ["Date", "setInterval"], now: new Date(2026, 11, 31, 23) })
  try {
    show("calendar")
    await screen.findByTestId("organizer-calendar-view")
    vi.setSystemTime(new Date(2027, 0, 20))
    act(() => void vi.advanceTimersByTime(30_000))
    expect(screen.getByTestId("cal-day-2027-01-20").dataset.today).toBe("true")
  } finally {
    vi.useRealTimers()
  }
})
