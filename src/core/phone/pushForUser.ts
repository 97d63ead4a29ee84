import { logger } from "@/core/log"
import { createQueue } from "@/core/queue"
import { addSignOutStep, ownerKeyOfUser, useAuthStore } from "@/core/session"
import { forgetPushToken, registerPush, unregisterPush } from "./pushSubscription"

/** Keeps the phone's pushes subscribed for whoever is signed in, and for nobody else. */
export function installPushForUser(): () => void {
  let owner: string | null | undefined
  /** The service may still send a former user's pushes to this phone's token. */
  let isForeign = false
  let hasFailed = false
  const inTurn = createQueue()

  async function settle(next: string | null): Promise<void> {
    if (!next) isForeign = true
    if (isForeign) await forgetPushToken()
    isForeign = false
    if (next && (await registerPush()) === "offline") hasFailed = true
  }
  function settleInTurn(): void {
    const next = owner ?? null
    hasFailed = false
    inTurn(() => settle(next)).catch((error) => {
      hasFailed = true
      logger.warn("[push] registro fallido", error)
    })
  }
  function follow(): void {
    const { isAuthenticated, token, user } = useAuthStore.getState()
    const now = isAuthenticated && token ? ownerKeyOfUser(user) : null
    if (now === owner) return
    owner = now
    settleInTurn()
  }
  function tryAgain(): void {
    if (hasFailed) settleInTurn()
  }

  const unsubscribe = useAuthStore.subscribe(follow)
  window.addEventListener("online", tryAgain)
  // The service accepts the removal only with the token that the sign-out revokes.
  const removeStep = addSignOutStep({ beforeSignOut: unregisterPush, afterFailure: settleInTurn })
  follow()
  return () => {
    unsubscribe()
    window.removeEventListener("online", tryAgain)
    removeStep()
  }
}
