import { act, cleanup, renderHook } from "@testing-library/react"
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { useAuthStore } from "@/core/session"
import { EMPTY_ROOM_SCENE } from "@/places/database"
import { createEmptyLayout, type RoomLayout } from "@/places/layout"
import { useAreasStatusStore } from "@/places/runtime"
import { nextPendingLayout } from "./model/pendingLayout"
import { useLocalRoomLayoutAutosave } from "./useLocalRoomLayoutAutosave"

const layoutAt = (x: number): RoomLayout => ({
  ...createEmptyLayout(),
  devices: { m: { x, y: 0 } },
})

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  cleanup()
  vi.useRealTimers()
  localStorage.clear()
  useAuthStore.setState({ user: null })
})

function openEditor(updated_at = "2020-01-01T00:00:00.000Z") {
  const saves: [string, number | undefined][] = []
  const dropped = { labels: 1, counters: 0, connections: 0, myList: 0 }
  const repos = {
    rooms: {
      getRoom: async () => ({ updated_at }),
      saveLayout: async (id: string, layout: RoomLayout) => {
        saves.push([id, layout.devices.m?.x])
      },
    },
    scene: { saveRoomScene: async () => dropped },
  }
  const getRepos = vi.fn(async () => repos as never)
  const source = { getRepos }
  const { result, rerender, unmount } = renderHook(
    ({ room, layout, scene }) => useLocalRoomLayoutAutosave(room, layout, source, scene),
    {
      initialProps: {
        room: "a",
        layout: layoutAt(0),
        scene: null as null | typeof EMPTY_ROOM_SCENE,
      },
    },
  )
  const edit = (room: string, x: number, scene: null | typeof EMPTY_ROOM_SCENE = null) =>
    rerender({ room, layout: layoutAt(x), scene })
  const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms))
  return { saves, getRepos, result, edit, wait, unmount }
}

test("a burst of edits is one write of the last", async () => {
  const { saves, edit, wait, result } = openEditor()
  for (let x = 1; x <= 10; x++) {
    edit("a", x)
    await wait(100)
  }
  expect(saves).toEqual([])
  await wait(400)
  expect(saves).toEqual([["a", 10]])
  expect(result.current).toMatchObject({ guardados: 1, isSaving: false, error: null })
})

test("changing the area, leaving the screen and hiding the app write at once", async () => {
  const { saves, edit, wait, unmount } = openEditor()
  edit("b", 1)
  await wait(0)
  expect(saves).toEqual([["a", 0]])
  vi.spyOn(document, "hidden", "get").mockReturnValue(true)
  document.dispatchEvent(new Event("visibilitychange"))
  await wait(0)
  expect(saves).toHaveLength(2)
  edit("b", 2)
  unmount()
  await wait(0)
  expect(saves.at(-1)).toEqual(["b", 2])
  await wait(1000)
  expect(saves).toHaveLength(3)
})

test("what a closing page couldn't write is saved by the next start, once", async () => {
  const closing = openEditor()
  closing.getRepos.mockReturnValue(new Promise(() => {}))
  closing.edit("b", 7)
  window.dispatchEvent(new Event("pagehide"))

  const { saves, wait } = openEditor()
  await wait(0)
  expect(saves).toEqual([])
  act(() => useAreasStatusStore.getState().set({ kind: "open" }))
  await wait(0)
  expect(saves).toContainEqual(["b", 7])
  await wait(1000)
  expect(localStorage.length).toBe(0)
})

test("what closing pages couldn't write outlives the other tabs", async () => {
  const idle = openEditor()
  await idle.wait(1000)
  for (const room of ["b", "c"]) {
    const closing = openEditor()
    closing.getRepos.mockReturnValue(new Promise(() => {}))
    closing.edit(room, 7)
    closing.unmount()
  }
  idle.unmount()

  const { saves, wait } = openEditor()
  act(() => useAreasStatusStore.getState().set({ kind: "open" }))
  await wait(1000)
  expect(saves.map(([id]) => id)).toEqual(expect.arrayContaining(["b", "c"]))
})

test("of two pages that couldn't write the same area, the later edit is saved", async () => {
  const [earlier, later] = [openEditor(), openEditor()]
  for (const [x, page] of [earlier, later].entries()) {
    page.getRepos.mockReturnValue(new Promise(() => {}))
    page.edit("b", x)
    await page.wait(10)
  }
  later.unmount()
  earlier.unmount()

  const { saves, wait } = openEditor()
  act(() => useAreasStatusStore.getState().set({ kind: "open" }))
  await wait(1000)
  expect(saves.filter(([id]) => id === "b")).toEqual([["b", 1]])
  expect(localStorage.length).toBe(0)
})

test("what can't be read of the unsaved plans costs nothing else", async () => {
  const editedAt = "2030-01-01T00:00:00.000Z"
  const readable = { roomId: "b", editedAt, layout: layoutAt(7), scene: { labels: [null] } }
  const odd = [null, 5, {}, { ...readable, roomId: 1 }, { roomId: "c", editedAt, layout: "?" }]
  localStorage.setItem("caldrimo-unsaved-plans:", JSON.stringify([...odd, readable]))
  useAreasStatusStore.setState({ status: { kind: "open" } })
  const { saves, wait } = openEditor()
  await wait(1000)
  expect(saves).toEqual([
    ["b", 7],
    ["a", 0],
  ])
  expect(localStorage.length).toBe(0)
})

test("what a closing page couldn't write waits for its own user", async () => {
  const signIn = (id: string) => useAuthStore.setState({ user: { id, tenant_id: "t" } })
  signIn("ana")
  const closing = openEditor()
  closing.getRepos.mockReturnValue(new Promise(() => {}))
  closing.edit("b", 7)
  window.dispatchEvent(new Event("pagehide"))
  act(() => useAreasStatusStore.getState().set({ kind: "open" }))

  signIn("ben")
  const ofBen = openEditor()
  await ofBen.wait(1000)
  expect(ofBen.saves.map(([id]) => id)).not.toContain("b")
  signIn("ana")
  const ofAna = openEditor()
  await ofAna.wait(1000)
  expect(ofAna.saves).toContainEqual(["b", 7])
})

test.each([
  ["is dropped after a later edit", "10:00", "10:05", "11:00", false],
  ["is saved if the area changed before the clock was set back", "10:00", "12:00", "11:00", true],
  ["is dropped after a later edit, both before that", "12:00", "12:05", "11:00", false],
])("what a closing page couldn't write %s", async (_, edited, changed, now, isSaved) => {
  const at = (time: string) => `2026-03-01T${time}:00.000Z`
  vi.setSystemTime(at(edited))
  const closing = openEditor()
  closing.getRepos.mockReturnValue(new Promise(() => {}))
  closing.edit("b", 7)
  window.dispatchEvent(new Event("pagehide"))

  vi.setSystemTime(at(now))
  const { saves, wait } = openEditor(at(changed))
  act(() => useAreasStatusStore.getState().set({ kind: "open" }))
  await wait(1000)
  expect(saves.some(([id]) => id === "b")).toBe(isSaved)
  expect(localStorage.length).toBe(0)
})

test("a failure is told and forgotten with the next success", async () => {
  const { getRepos, edit, wait, result } = openEditor()
  getRepos.mockResolvedValueOnce(null as never)
  await wait(500)
  expect(result.current.error?.message).toBe("AREAS_REPOSITORIES_UNAVAILABLE")
  edit("a", 1, EMPTY_ROOM_SCENE)
  await wait(500)
  expect(result.current).toMatchObject({ error: null, guardados: 1, saneados: 1 })
})

test("a scene stays with its area", () => {
  const label = { objectId: "gone", prefix: "Lamp", seq: 1, label: "Lamp 1" }
  const scene = { ...EMPTY_ROOM_SCENE, labels: [label] }
  const previous = { roomId: "a", layout: layoutAt(0), scene }
  expect(nextPendingLayout(previous, "a", layoutAt(1)).scene).toMatchObject({
    labels: [],
    retired: [label],
  })
  expect(nextPendingLayout(previous, "b", layoutAt(1))).toEqual({
    roomId: "b",
    layout: layoutAt(1),
  })
})
