import { useAuthStore } from "@/core/session"
import { organizerScopeKey } from "@/organizer/scope"
import { checkpointOrganizer, closeOrganizer, openOrganizerFor } from "./organizerChain"
import { currentOrganizerScope, realOrganizerEnv } from "./realEnv"
import { bumpOrganizerVersion } from "./status"

export const openRealOrganizer = () => openOrganizerFor(realOrganizerEnv)
export const checkpointRealOrganizer = () => checkpointOrganizer(realOrganizerEnv)

/** Follows sign-ins and sign-outs from now on; the first open is the caller's. */
export function installRealOrganizerIdentity(): () => void {
  let known = organizerScopeKey(currentOrganizerScope())
  const unsubscribe = useAuthStore.subscribe(() => {
    const key = organizerScopeKey(currentOrganizerScope())
    if (key === known) return
    known = key
    void (key ? openRealOrganizer() : closeOrganizer(realOrganizerEnv))
  })
  // Another tab may have written meanwhile.
  const readAgainWhenSeen = () => {
    if (!document.hidden) bumpOrganizerVersion()
  }
  document.addEventListener("visibilitychange", readAgainWhenSeen)
  return () => {
    unsubscribe()
    document.removeEventListener("visibilitychange", readAgainWhenSeen)
  }
}
