/** The user record as the service returned it; members beyond these travel along. */
export interface AuthUser {
  id: string
  tenant_id: string
  email?: string
  name?: string
  role?: string
  [member: string]: unknown
}

export interface Session {
  user: AuthUser | null
  token: string | null
  refreshToken: string | null
  firebaseUid: string | null
  isAuthenticated: boolean
}

export const SIGNED_OUT: Session = {
  user: null,
  token: null,
  refreshToken: null,
  firebaseUid: null,
  isAuthenticated: false,
}

/** What is stored of a session: nothing else that its holder has. */
export const membersOf = (session: Session): Session => ({
  user: session.user,
  token: session.token,
  refreshToken: session.refreshToken,
  firebaseUid: session.firebaseUid,
  isAuthenticated: session.isAuthenticated,
})

/** The identity that a request or a result belongs to. */
export interface BoundIdentity {
  tenantId: string
  userId: string
  firebaseUid?: string
  token?: string
}

export function boundIdentityOf(session: Session): BoundIdentity | null {
  const { user, token, firebaseUid, isAuthenticated } = session
  if (!isAuthenticated || !user || !token) return null
  return {
    tenantId: user.tenant_id,
    userId: user.id,
    ...(firebaseUid ? { firebaseUid } : {}),
    token,
  }
}

export function isBoundIdentityCurrent(
  identity: BoundIdentity | null | undefined,
  session: Session,
): boolean {
  if (!identity) return true
  return (
    session.user?.id === identity.userId &&
    session.user.tenant_id === identity.tenantId &&
    (identity.firebaseUid === undefined || identity.firebaseUid === session.firebaseUid) &&
    (identity.token === undefined || identity.token === session.token)
  )
}

export function ownerKey(identity: Pick<BoundIdentity, "tenantId" | "userId">): string {
  return `${identity.tenantId}\0${identity.userId}`
}

export function ownerKeyOfUser(user: AuthUser | null | undefined): string | null {
  return user ? ownerKey({ tenantId: user.tenant_id, userId: user.id }) : null
}

/** Who is signed in, without what a renewed token changes. */
export interface SignedInIdentity {
  tenantId: string
  userId: string
}

export function identityFromAuthState({
  token,
  user,
}: Pick<Session, "token" | "user">): SignedInIdentity | null {
  return token && user?.tenant_id && user.id ? { tenantId: user.tenant_id, userId: user.id } : null
}

export function sameIdentity(one: SignedInIdentity | null, other: SignedInIdentity | null) {
  return one?.tenantId === other?.tenantId && one?.userId === other?.userId
}
