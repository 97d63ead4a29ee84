import { useMemo } from "react"
import { ownerKeyOfUser, useAuthStore } from "@/core/session"
import { type Look, lastLook } from "./lastLook"
import type { UserPreferences } from "./model/preferences"
import { usePreferencesStore } from "./store"

/** The session user's loaded preferences; never the copy of somebody else. */
export function useOwnPreferences(): UserPreferences | null {
  const owner = useAuthStore((state) => ownerKeyOfUser(state.user))
  return usePreferencesStore((state) =>
    owner && state.preferencesLoadStatus === "ready" && state.preferencesOwnerKey === owner
      ? state.preferences
      : null,
  )
}

/** The theme and language of the session user, from this device while the service's can't be read. */
export function useOwnLook(): Look | null {
  const owner = useAuthStore((state) => ownerKeyOfUser(state.user))
  const preferences = useOwnPreferences()
  const isMissing = usePreferencesStore(
    (state) => state.readFailed && state.preferencesOwnerKey === owner,
  )
  const look = useMemo(() => (owner && isMissing ? lastLook(owner) : null), [owner, isMissing])
  return preferences ?? look
}

export function useAnimationsAllowed(): boolean {
  const isSignedIn = useAuthStore((state) => state.isAuthenticated && state.user !== null)
  const preferences = useOwnPreferences()
  return !isSignedIn || preferences?.reduce_animations === false
}
