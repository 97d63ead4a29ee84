import { createOwnedStore } from "@/core/ownedStore"
import { useAuthStore } from "@/core/session"
import {
  cancelAllOrganizerNotifications,
  organizerNotificationsPort,
} from "@/organizer/data/notifications"
import {
  makeOrganizerScope,
  type OrganizerScope,
  OrganizerScopeError,
} from "@/organizer/data/scope"
import type { OrganizerStore } from "@/organizer/data/store"
import { closeOrganizerDatabase, openOrganizerDatabase } from "./openDatabase"
import { onOrganizerChangedElsewhere, rereadOrganizer } from "./version"

function currentOrganizerScope(): OrganizerScope | null {
  const { user } = useAuthStore.getState()
  if (!user) return null
  try {
    return makeOrganizerScope(user.id, user.tenant_id)
  } catch (error) {
    if (error instanceof OrganizerScopeError) return null
    throw error
  }
}

const organizer = createOwnedStore<OrganizerStore, OrganizerScope>({
  name: "organizer",
  owner: currentOrganizerScope,
  open: openOrganizerDatabase,
  close: closeOrganizerDatabase,
  /** The phone would go on reminding the next user of the last one's tasks. */
  async onLeave() {
    const port = organizerNotificationsPort()
    if (port) await cancelAllOrganizerNotifications(port)
  },
})

export const openRealOrganizer = organizer.open
/** Answers once everything asked for before is done. */
export const getOpenOrganizer = organizer.current
export const useOpenOrganizer = organizer.useStore
export const useOrganizerStatusStore = organizer.status

/** Follows sign-ins and sign-outs from now on; the first open is the caller's. */
export function installRealOrganizerIdentity(): () => void {
  const unfollow = organizer.follow()
  // Unseen windows would only keep the database from the one in use.
  const readAgainWhenSeen = () => {
    if (!document.hidden) rereadOrganizer()
  }
  const ignore = onOrganizerChangedElsewhere(readAgainWhenSeen)
  document.addEventListener("visibilitychange", readAgainWhenSeen)
  return () => {
    unfollow()
    ignore()
    document.removeEventListener("visibilitychange", readAgainWhenSeen)
  }
}
