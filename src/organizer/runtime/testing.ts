import { act } from "@testing-library/react"
import { useAuthStore } from "@/core/session"
import type { SqlExecutor } from "@/core/sqlite"
import type { OrganizerStoreOptions } from "@/organizer/store"
import { ANA, openTestOrganizer, openTestOrganizerDatabase } from "@/organizer/store/testing"
import { closeOrganizer, type OrganizerEnv, openOrganizerFor } from "./organizerChain"
import { currentOrganizerScope } from "./realEnv"

/** Signs Ana in and opens her organizer in memory, for the screens to read and write. */
export async function openOrganizerForTest(
  options: Partial<OrganizerStoreOptions> = {},
  database?: SqlExecutor,
) {
  const db = database ?? (await openTestOrganizerDatabase())
  const { store } = await openTestOrganizer(options, ANA, db)
  const env: OrganizerEnv = {
    available: () => true,
    scope: currentOrganizerScope,
    open: async () => store,
    close: async () => undefined,
    checkpoint: async () => undefined,
    onScopeLeft: async () => undefined,
  }
  await act(async () => {
    useAuthStore.setState({ user: { id: ANA.principalId, tenant_id: ANA.workspaceId } })
    await closeOrganizer(env)
    await openOrganizerFor(env)
  })
  return { db, store }
}
