import { useEffect, useState, useSyncExternalStore } from "react"
import {
  grantLocalAiAuthorization,
  isLocalAiAuthorized,
  localAiIdentityKey,
  revokeLocalAiAuthorization,
  subscribeLocalAiAuthorization,
} from "@/assistant/onDevice/consent"
import { type SignedInIdentity, useAuthStore } from "@/core/session"

export interface LocalAiAuthorizationState {
  identityKey: string | null
  ready: boolean
  busy: boolean
  error: boolean
  accept(): Promise<void>
  revoke(): Promise<void>
}

/** The signed-in user's authorization; without one, local AI is switched off. */
export function useLocalAiAuthorization(
  onDisable: (enabled: false) => void,
): LocalAiAuthorizationState {
  const tenantId = useAuthStore(({ user }) => user?.tenant_id)
  const userId = useAuthStore(({ user }) => user?.id)
  const identity = tenantId && userId ? { tenantId, userId } : null
  const identityKey = identity && localAiIdentityKey(identity)
  const ready = useSyncExternalStore(
    subscribeLocalAiAuthorization,
    () => identity !== null && isLocalAiAuthorized(identity),
  )
  const [busy, setBusy] = useState(false)
  const [failedFor, setFailedFor] = useState<string | null>(null)

  useEffect(() => {
    if (!ready) onDisable(false)
  }, [ready, onDisable])

  async function change(decide: (identity: SignedInIdentity) => Promise<void>) {
    if (!identity || busy) return
    setBusy(true)
    setFailedFor(null)
    try {
      await decide(identity)
    } catch {
      setFailedFor(identityKey)
    } finally {
      setBusy(false)
    }
  }

  return {
    identityKey,
    ready,
    busy,
    error: failedFor !== null && failedFor === identityKey,
    accept: () => change(grantLocalAiAuthorization),
    revoke: () => change(revokeLocalAiAuthorization),
  }
}
