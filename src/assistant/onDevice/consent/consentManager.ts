import type { SignedInIdentity } from "@/core/session"

/** Delivers decisions to the service, now or when it can be reached again. */
export interface LocalAiConsentManager {
  grant(identity: SignedInIdentity, timestamp: string): Promise<void>
  revoke(identity: SignedInIdentity, timestamp: string): Promise<void>
}

let installed: LocalAiConsentManager | null = null

export const getLocalAiConsentManager = () => installed

export function setLocalAiConsentManager(manager: LocalAiConsentManager | null): void {
  installed = manager
}
