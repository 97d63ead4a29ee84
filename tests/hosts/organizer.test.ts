import { readdir } from "node:fs/promises"
import { afterAll, beforeAll, expect, it, vi } from "vitest"
import { installDesktop } from "./desktop"
import { createDevice, type Device } from "./device"
import { newFolder } from "./newFolder"
import { type FakePhone, installPhone } from "./phone"

const folder = newFolder()
let device: Device
let phone: FakePhone

// The first load compiles every module it reaches.
beforeAll(async () => {
  device = createDevice(folder)
  phone = installPhone((part, method, ...args) => device.call({ part, method, args }))
  await import("@/organizer/page/recovery")
}, 60_000)

afterAll(() => {
  device.close()
  Reflect.deleteProperty(window, "androidBridge")
})

it("a phone's organizer is exported twice a day, retired and restored", async () => {
  vi.spyOn(console, "warn").mockImplementation(() => undefined)
  const { useAuthStore } = await import("@/core/session")
  const { getOpenOrganizer, openRealOrganizer } = await import("@/organizer/data/runtime")
  const { exportOrganizer, restoreOrganizer, retireOrganizer } = await import(
    "@/organizer/page/recovery"
  )
  const { setOrganizerReminders } = await import("@/organizer/items/reminders")
  useAuthStore.setState({ user: { id: "ana", tenant_id: "greenhouse" } })
  await openRealOrganizer()
  const store = (await getOpenOrganizer())!
  const due_at = new Date(Date.now() + 86_400_000)
  await store.tasks.create({ name: "Water", description: "Two litres", due_at })
  expect(await setOrganizerReminders(true)).toBe("enabled")

  const noon = new Date("2026-02-01T12:00:00Z")
  await exportOrganizer(store, noon)
  const { text, fileName } = await exportOrganizer(store, noon)
  expect(fileName).toBe("caldrimo-organizer-2026-02-01 (2).json")
  const files = phone.plugins.Filesystem!
  const { writeFile } = files
  files.writeFile = async (options) => {
    await writeFile!({ ...(options as object), data: "{" })
    throw new Error("disk full")
  }
  await expect(exportOrganizer(store, noon)).rejects.toThrow()
  files.writeFile = writeFile!
  expect(
    (await readdir(folder, { recursive: true })).filter((n) => n.endsWith("json")),
  ).toHaveLength(2)

  // A notification that can't be cancelled must neither hide what happened nor block the scope.
  phone.plugins.LocalNotifications!.cancel = () => {
    throw new Error("no answer")
  }
  await retireOrganizer(store, { verifiedExportText: text })
  expect(await store.tasks.list()).toEqual([])
  await store.notes.create({ content: "written after retiring" })

  await restoreOrganizer(store, text, { replaceExisting: true })
  expect(await store.tasks.list()).toMatchObject([{ name: "Water" }])
  expect(await store.notes.list()).toEqual([])
})

it("a desktop restores a copy twice, though it can't delete the database that checks it", async () => {
  const desktop = createDevice(newFolder())
  vi.resetModules()
  installDesktop(async (part, method, ...args) => desktop.call({ part, method, args }))
  try {
    const { useAuthStore } = await import("@/core/session")
    const { getOpenOrganizer, openRealOrganizer } = await import("@/organizer/data/runtime")
    useAuthStore.setState({ user: { id: "ana", tenant_id: "greenhouse" } })
    await openRealOrganizer()
    const store = (await getOpenOrganizer())!
    await store.notes.create({ content: "in the copy" })
    const { text } = await store.lifecycle.exportData()
    for (const content of ["written since", "written after the first"]) {
      await store.notes.create({ content })
      await store.lifecycle.restoreData(text, { replaceExisting: true })
      expect(await store.notes.list()).toMatchObject([{ content: "in the copy" }])
    }
  } finally {
    desktop.close()
    Reflect.deleteProperty(window, "caldrimoDesktop")
  }
})
