import { act, renderHook, waitFor } from "@testing-library/react"
import { beforeEach, expect, test, vi } from "vitest"
import { areaFileOps } from "@/places/areaFiles"
import { openTestAreas } from "@/places/database/testing"
import { useAreasStatusStore } from "./status"
import { useLocalRoomNames } from "./useLocalRoomNames"
import { useLocalRooms } from "./useLocalRooms"

beforeEach(() => useAreasStatusStore.setState({ status: { kind: "open" } }))

async function openRooms() {
  const areas = await openTestAreas()
  const source = { getRepos: async () => areas }
  return { areas, source, hook: renderHook(() => useLocalRooms(source)).result }
}

test("shows what is created, and what the stored area leaves open", async () => {
  const { hook } = await openRooms()
  await waitFor(() => expect(hook.current.isLoading).toBe(false))
  await act(() => hook.current.createRoom({ name: "Tent", mode: "2d" }))
  expect(hook.current.rooms).toMatchObject([
    { name: "Tent", start_date: "", background_image: null, layout: { version: 2, devices: {} } },
  ])
})

test("an area that can't be deleted keeps its files", async () => {
  const remove = vi.spyOn(areaFileOps, "remove").mockResolvedValue()
  vi.spyOn(areaFileOps, "removeDir").mockResolvedValue()
  const { areas, hook } = await openRooms()
  const { id } = await areas.rooms.createRoom({ name: "Tent", mode: "2d" })
  await areas.files.setBackground(id, "areas/x/bg.jpg")
  const deleteRow = vi.spyOn(areas.rooms, "deleteRoom").mockRejectedValueOnce(new Error("locked"))
  await expect(hook.current.deleteRoom(id)).rejects.toThrow("locked")
  expect(remove).not.toHaveBeenCalled()

  await act(() => hook.current.deleteRoom(id))
  expect(deleteRow).toHaveBeenCalledTimes(2)
  expect(remove).toHaveBeenCalledWith("areas/x/bg.jpg")
  expect(hook.current.rooms).toEqual([])
})

test("without a database the lists are empty and writing fails", async () => {
  const source = { getRepos: async () => null }
  const rooms = renderHook(() => useLocalRooms(source)).result
  const names = renderHook(() => useLocalRoomNames(source)).result
  await waitFor(() =>
    expect([rooms.current.isLoading, names.current.isLoading]).toEqual([false, false]),
  )
  await expect(rooms.current.createRoom({ name: "A", mode: "2d" })).rejects.toThrow(
    "AREAS_REPOSITORIES_UNAVAILABLE",
  )
})

test("a slow read of one user's areas doesn't replace the next user's", async () => {
  const first = await openTestAreas()
  await first.rooms.createRoom({ name: "Of the first user", mode: "2d" })
  let answerFirst = () => {}
  const late = new Promise<typeof first>((resolve) => {
    answerFirst = () => resolve(first)
  })
  const getRepos = vi.fn<() => Promise<typeof first | null>>(async () => null)
  getRepos.mockReturnValueOnce(late)
  const source = { getRepos }
  const { result } = renderHook(() => useLocalRooms(source))
  act(() => useAreasStatusStore.getState().set({ kind: "no-identity" }))
  await waitFor(() => expect(getRepos).toHaveBeenCalledTimes(2))
  await act(async () => answerFirst())
  expect(result.current.rooms).toEqual([])
})

test("a failing read is no empty list, and keeps the areas already shown", async () => {
  const { areas, hook } = await openRooms()
  await waitFor(() => expect(hook.current.isLoading).toBe(false))
  const list = vi.spyOn(areas.rooms, "listRooms")
  list.mockRejectedValueOnce("locked")
  await act(() => hook.current.refresh())
  expect(hook.current.isFailed).toBe(true)

  await act(() => hook.current.createRoom({ name: "Tent", mode: "2d" }))
  list.mockRejectedValueOnce("locked")
  await act(() => hook.current.refresh())
  expect(hook.current.error?.message).toBe("locked")
  expect(hook.current).toMatchObject({ isFailed: false, rooms: [{ name: "Tent" }] })
})

test("nobody says that there are no areas before the database is open and read", async () => {
  useAreasStatusStore.setState({ status: { kind: "closed" } })
  const areas = await openTestAreas()
  let opened: typeof areas | null = null
  const source = { getRepos: async () => opened }
  const seen: boolean[] = []
  renderHook(() => {
    const { rooms, isLoading } = useLocalRooms(source)
    seen.push(rooms.length > 0 || isLoading)
  })
  await act(async () => {})
  await areas.rooms.createRoom({ name: "Tent", mode: "2d" })
  opened = areas
  await act(async () => useAreasStatusStore.setState({ status: { kind: "open" } }))
  expect(seen).not.toContain(false)
})
