import { logger } from "@/core/log"
import { addSignOutStep, ownerKeyOfUser, useAuthStore } from "@/core/session"
import { registerPush, unregisterPush } from "./pushSubscription"

/** Keeps the phone's pushes subscribed for whoever is signed in. */
export function installPushForUser(): () => void {
  let registeredFor: string | null = null

  function register(): void {
    if (!registeredFor) return
    registerPush().catch((error) => logger.warn("[push] registro fallido", error))
  }
  function follow(): void {
    const { isAuthenticated, token, user } = useAuthStore.getState()
    const owner = isAuthenticated && token ? ownerKeyOfUser(user) : null
    if (owner === registeredFor) return
    registeredFor = owner
    register()
  }

  const unsubscribe = useAuthStore.subscribe(follow)
  // The service accepts the removal only with the token that the sign-out revokes.
  const removeStep = addSignOutStep({ beforeSignOut: unregisterPush, afterFailure: register })
  follow()
  return () => {
    unsubscribe()
    removeStep()
  }
}
