/*
 * Builds the `host` object through which a module learns who is using the app. The live identity
 * reads the session store at each call but answers for the user who was there at the start; the
 * snapshot is a plain copy that later changes don't touch.
 */
import { type AuthUser, useAuthStore } from "@/core/session"

type ModuleUser = Pick<AuthUser, "id" | "email" | "name" | "role" | "tenant_id">

interface ModuleIdentity {
  /** Null once another user has signed in. */
  getCurrentUser(): ModuleUser | null
  isAuthenticated(): boolean
}

/** Who signed in when the module was mounted. */
export interface ModuleIdentitySnapshot {
  isAuthenticated: boolean
  userRef?: string
  alias?: string
}

/** The only property that a module's component receives, as `host`. */
export interface ModuleHost {
  moduleSlug: string
  principalId: string | null
  runtime?: unknown
  identity: ModuleIdentity | ModuleIdentitySnapshot
}

export function buildModuleHost(moduleSlug: string, runtime?: unknown): ModuleHost {
  // Fixed when the host is built; ownSession compares each later session with it.
  const principalId = useAuthStore.getState().user?.id ?? null
  const ownSession = () => {
    const session = useAuthStore.getState()
    // A host built with nobody signed in has a null principalId and gets no session later either,
    // since a user must be present.
    return session.user && session.user.id === principalId ? session : null
  }
  const identity: ModuleIdentity = Object.freeze({
    getCurrentUser() {
      const user = ownSession()?.user
      if (!user) return null
      // Picks five fields, so anything else on the user object stays out of the module's reach.
      const { id, email, name, role, tenant_id } = user
      return { id, email, name, role, tenant_id }
    },
    isAuthenticated: () => ownSession()?.isAuthenticated ?? false,
  })
  // The `runtime` key is left out altogether when none was given.
  return Object.freeze({ moduleSlug, principalId, ...(runtime ? { runtime } : {}), identity })
}

export function moduleIdentitySnapshot(): ModuleIdentitySnapshot {
  const { user, isAuthenticated } = useAuthStore.getState()
  return {
    isAuthenticated,
    ...(user?.id && { userRef: user.id }),
    ...(user?.name && { alias: user.name }),
  }
}
