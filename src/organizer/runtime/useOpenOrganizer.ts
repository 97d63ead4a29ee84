import { useEffect, useState } from "react"
import { useAuthStore } from "@/core/session"
import { organizerScopeKey } from "@/organizer/scope"
import type { OrganizerStore } from "@/organizer/store"
import { getOpenOrganizer } from "./organizerChain"
import { currentOrganizerScope } from "./realEnv"
import { useOrganizerStatusStore } from "./status"

/** The organizer of the signed-in user, or null while it isn't open. */
export function useOpenOrganizer(): OrganizerStore | null {
  const status = useOrganizerStatusStore((store) => store.status)
  const signedIn = useAuthStore(() => organizerScopeKey(currentOrganizerScope()))
  const [opened, setOpened] = useState<OrganizerStore | null>(null)

  useEffect(() => {
    if (status.kind !== "open") return setOpened(null)
    let overtaken = false
    void getOpenOrganizer().then((store) => {
      if (!overtaken) setOpened(store)
    })
    return () => {
      overtaken = true
    }
  }, [status])

  // When the user changes, the last one's organizer is still open for a moment.
  const isOwn = opened !== null && organizerScopeKey(opened.scope) === signedIn
  return status.kind === "open" && isOwn ? opened : null
}
