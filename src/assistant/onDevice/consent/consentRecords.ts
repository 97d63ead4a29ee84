import type { SignedInIdentity } from "@/core/session"
import { kvStorage } from "@/core/storage"

/** Each key holds one object with a member for each identity. */
const LOCAL_AI_PENDING_AUTH_KEY = "caldrimo-local-ai-pending-auth"
export const LOCAL_AI_LOCAL_REVISIONS_KEY = "caldrimo-local-ai-local-revisions"
export const LOCAL_AI_SERVER_REVISIONS_KEY = "caldrimo-local-ai-server-revisions"

/** A grant that couldn't be delivered for so long is withdrawn. */
export const LOCAL_AI_GRANT_TTL_MS = 86_400_000

interface ConsentChange extends SignedInIdentity {
  policyVersion: string
  timestamp: string
  /** Counts the changes made on this device. */
  revision: number
}

/** A decision that the service doesn't know of yet. */
export type LocalAiPendingConsent =
  | (ConsentChange & { state: "revoke" })
  | (ConsentChange & {
      state: "grant"
      expectedServerRevision?: number
      deliveryState: "NOT_DISPATCHED" | "MAY_HAVE_REACHED_SERVER"
    })

export const localAiIdentityKey = ({ tenantId, userId }: SignedInIdentity) =>
  `${tenantId}:${userId}`

export function readConsentMap<Value>(key: string): Record<string, Value> {
  const stored = kvStorage.get<Record<string, Value>>(key)
  return typeof stored === "object" && stored !== null && !Array.isArray(stored) ? stored : {}
}

export function writeConsentMap(key: string, map: Record<string, unknown>): void {
  kvStorage.set(key, map)
}

export const readPendingLocalAiConsents = () =>
  readConsentMap<LocalAiPendingConsent>(LOCAL_AI_PENDING_AUTH_KEY)

export const writePendingLocalAiConsents = (map: Record<string, LocalAiPendingConsent>) =>
  writeConsentMap(LOCAL_AI_PENDING_AUTH_KEY, map)
