import { expect, test, vi } from "vitest"
import { runRoomGuardedWrite } from "@/organizer/data/database"
import { AreaHasLinkedItemsError, deleteAreaGuarded } from "./deleteAreaGuarded"

const organizerWith =
  (tasks: string[], events: string[] = []) =>
  async () => ({
    tasks: { list: async () => tasks },
    events: { list: async () => events },
  })

test.each([
  [["task"], []],
  [[], ["event"]],
])("an area with %j and %j stays", async (tasks, events) => {
  const deleteRoom = vi.fn()
  const deleting = deleteAreaGuarded("a", {
    deleteRoom,
    getOrganizer: organizerWith(tasks, events),
  })
  await expect(deleting).rejects.toBeInstanceOf(AreaHasLinkedItemsError)
  expect(deleteRoom).not.toHaveBeenCalled()
})

test("a task written just before blocks the deletion, and one after finds no area", async () => {
  const areas = new Set(["a"])
  const tasks: string[] = []
  const addTask = (name: string) =>
    runRoomGuardedWrite(async () => {
      await new Promise((resolve) => setTimeout(resolve, 5))
      if (!areas.has("a")) throw new Error("El Área ya no existe")
      tasks.push(name)
    })
  const deps = {
    deleteRoom: async (id: string) => areas.delete(id),
    getOrganizer: organizerWith(tasks),
  }
  const results = await Promise.allSettled([addTask("first"), deleteAreaGuarded("a", deps)])
  expect(results.map(({ status }) => status)).toEqual(["fulfilled", "rejected"])
  tasks.length = 0
  const later = await Promise.allSettled([deleteAreaGuarded("a", deps), addTask("second")])
  expect(later.map(({ status }) => status)).toEqual(["fulfilled", "rejected"])
  expect(tasks).toEqual([])
})
