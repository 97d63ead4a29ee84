import { useAuthStore } from "@/core/session"
import type { SignedInIdentity } from "./types"

export function currentActivityIdentity(): SignedInIdentity | null {
  const { isAuthenticated, token, user } = useAuthStore.getState()
  if (!isAuthenticated || !token || !user?.tenant_id || !user.id) return null
  return { tenantId: user.tenant_id, userId: user.id }
}

export function sameActivityIdentity(
  one: SignedInIdentity | null,
  other: SignedInIdentity | null,
): boolean {
  return one?.tenantId === other?.tenantId && one?.userId === other?.userId
}
