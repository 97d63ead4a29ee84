import type { Session } from "./model/identity"

export const SESSION_KEY = "caldrimo-auth-storage"

// Holds the session while the host's storage refuses it: what storage still has would be stale.
let refused: string | null = null

const sessionStorageBackend = {
  getItem(key: string): string | null {
    if (refused !== null && key === SESSION_KEY) return refused
    try {
      return localStorage.getItem(key)
    } catch {
      return null
    }
  },
}

export const isSessionStored = () => refused === null

/** Another tab has stored or ended a session since this one's was refused. */
export function forgetRefusedSession(): void {
  refused = null
}

export function writeSessionDocument(state: Session): void {
  const text = JSON.stringify({ state, version: 0 })
  try {
    localStorage.setItem(SESSION_KEY, text)
    refused = null
  } catch {
    const { refreshToken } = state
    const isSameSignIn = refreshToken !== null && refreshToken === tokenStorage.getRefreshToken()
    refused = text
    // What storage still has gets itself a new access token at the next start.
    if (isSameSignIn) return
    try {
      localStorage.removeItem(SESSION_KEY)
    } catch {
      // Without any storage there is no older session left behind either.
    }
  }
}

interface StoredDocument {
  state?: Partial<Session>
  version?: unknown
}

function readDocument(): StoredDocument | null {
  try {
    const value: unknown = JSON.parse(tokenStorage.backend.getItem(SESSION_KEY) ?? "null")
    return typeof value === "object" ? value : null
  } catch {
    return null
  }
}

export function readSessionDocument(): Partial<Session> {
  const document = readDocument()
  const isOtherVersion = typeof document?.version === "number" && document.version !== 0
  return isOtherVersion ? {} : (document?.state ?? {})
}

/** The stored tokens, for code that must not wait for the store to change. */
export const tokenStorage = {
  backend: sessionStorageBackend,
  getToken: (): string | null => readDocument()?.state?.token ?? null,
  getRefreshToken: (): string | null => readDocument()?.state?.refreshToken ?? null,
}
