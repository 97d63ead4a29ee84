import { act, renderHook, waitFor } from "@testing-library/react"
import { expect, it, vi } from "vitest"
import { useAuthStore } from "@/core/session"
import { getOpenOrganizer, openRealOrganizer } from "@/organizer/data/runtime"
import type { OrganizerScope } from "@/organizer/data/scope"
import { ANA, openTestOrganizer } from "@/organizer/data/store/testing"
import { useOrganizerRecovery } from "./useOrganizerRecovery"

// A real database in memory stands in for the one of the host, on a device without areas.
vi.mock("../../data/runtime/openDatabase", async () => {
  const { openTestOrganizer } = await import("@/organizer/data/store/testing")
  return {
    openOrganizerDatabase: async (scope: OrganizerScope, isCurrent: () => boolean) =>
      (await openTestOrganizer({ isCurrent, isRoomCurrent: async () => false }, scope)).store,
    closeOrganizerDatabase: async () => undefined,
  }
})

it("asks before it replaces what was written while another question stood there", async () => {
  const { store: earlier } = await openTestOrganizer()
  await earlier.tasks.create({
    name: "Water",
    description: "Veg tent",
    due_at: "2026-03-01T08:00:00Z",
    room_id: "veg-tent",
  })
  const { text } = await earlier.lifecycle.exportData()
  useAuthStore.setState({ user: { id: ANA.principalId, tenant_id: ANA.workspaceId } })
  await openRealOrganizer()
  const store = (await getOpenOrganizer())!
  const { result } = renderHook(useOrganizerRecovery)
  await waitFor(() => expect(result.current.ready).toBe(true))
  const noticed = <Kind extends string>(kind: Kind) => {
    const { notice } = result.current
    if (notice.kind !== kind) throw new Error(`${notice.kind} in place of ${kind}`)
    return notice as Extract<typeof notice, { kind: Kind }>
  }

  await act(() => result.current.chooseRestoreFile(new File([text], "copy.json")))
  const question = noticed("areas-missing")
  await store.notes.create({ content: "Written meanwhile" })
  await act(() => result.current.restoreWithoutAreas(question))
  const replacing = noticed("restore-confirm")
  expect(await store.notes.list()).toHaveLength(1)

  await act(() => result.current.confirmRestore(replacing))
  noticed("restored")
  expect(await store.notes.list()).toEqual([])
  expect(await store.tasks.list()).toMatchObject([{ name: "Water", room_id: null }])
})
