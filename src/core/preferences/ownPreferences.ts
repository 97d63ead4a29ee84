import { ownerKeyOfUser, useAuthStore } from "@/core/session"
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

export function useAnimationsAllowed(): boolean {
  const isSignedIn = useAuthStore((state) => state.isAuthenticated && state.user !== null)
  const preferences = useOwnPreferences()
  return !isSignedIn || preferences?.reduce_animations === false
}
