import { logger } from "@/core/log"
import { onPhoneResume } from "@/core/platform"
import { createQueue } from "@/core/queue"
import { addSignOutStep, ownerKeyOfUser, useAuthStore } from "@/core/session"
import { forgetPushToken, isPushAllowed, registerPush, unregisterPush } from "./pushSubscription"

/** Keeps the phone's pushes subscribed for whoever is signed in, and for nobody else. */
export function installPushForUser(): () => void {
  let owner: string | null | undefined
  /** The service may still send a former user's pushes to this phone's token. */
  let isForeign = false
  let hasFailed = false
  let isRefused = false
  const inTurn = createQueue()

  async function settle(next: string | null): Promise<void> {
    if (!next) isForeign = true
    if (isForeign) await forgetPushToken()
    isForeign = false
    const registration = next ? await registerPush() : "idle"
    if (registration === "offline") hasFailed = true
    isRefused = registration === "permission-denied"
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
  /** Whoever refused when first asked may have allowed it since, in the phone's settings. */
  async function tryAgain(): Promise<void> {
    if (hasFailed || (isRefused && (await isPushAllowed()))) settleInTurn()
  }
  const makeUp = () => void tryAgain().catch(() => undefined)

  const unsubscribe = useAuthStore.subscribe(follow)
  window.addEventListener("online", makeUp)
  // Behind a weak signal, or a service that is away, the phone never counts as offline.
  const stopResume = onPhoneResume(makeUp)
  // The service accepts the removal only with the token that the sign-out revokes.
  const removeStep = addSignOutStep({ beforeSignOut: unregisterPush, afterFailure: settleInTurn })
  follow()
  return () => {
    unsubscribe()
    window.removeEventListener("online", makeUp)
    stopResume()
    removeStep()
  }
}
