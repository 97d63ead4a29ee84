export interface ReadCacheIdentity {
  tenantId: string
  userId: string
  key: string
}

export function readCacheIdentityOf(
  user: { tenant_id?: string; id?: string } | null,
): ReadCacheIdentity | null {
  if (!user?.tenant_id || !user.id) return null
  return {
    tenantId: user.tenant_id,
    userId: user.id,
    key: JSON.stringify([user.tenant_id, user.id]),
  }
}
