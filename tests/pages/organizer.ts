import { useAuthStore } from "@/core/session"
import { getOpenOrganizer, openRealOrganizer } from "@/organizer/data/runtime"
import type { OrganizerStore } from "@/organizer/data/store"
import { restoreOrganizer } from "@/organizer/page/recovery"

declare global {
  interface Window {
    /** The organizer of who is signed in, or of one and the same grower. */
    openOrganizer(): Promise<OrganizerStore>
    restoreOrganizer: typeof restoreOrganizer
  }
}

window.restoreOrganizer = restoreOrganizer
window.openOrganizer = async () => {
  const { user } = useAuthStore.getState()
  if (!user) useAuthStore.setState({ user: { id: "grower", tenant_id: "greenhouse" } })
  await openRealOrganizer()
  const store = await getOpenOrganizer()
  if (!store) throw new Error("The organizer didn't open")
  return store
}
