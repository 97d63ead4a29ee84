import type { AxiosInstance } from "axios"
import {
  type BoundIdentity,
  isBoundIdentityCurrent,
  normalizeAuthToken,
  ownerKey,
  tokenStorage,
  useAuthStore,
} from "@/core/session"
import { isHttpError } from "./httpError"
import { assertNoLocalStage } from "./localStage"

const NO_REFRESH_TOKEN = "no-refresh-token"

interface Renewal {
  identity?: BoundIdentity
  /** A failure must leave the session as it is. */
  preserve: boolean
  token?: string
}

function refreshFlightKey(
  identity: BoundIdentity | null | undefined,
  preserve: boolean,
  token: string | null | undefined,
): string {
  const owner = token || (identity ? ownerKey(identity) : "")
  return `${owner}\0${preserve ? "preserve" : "clear"}`
}

export function isStoredToken(token: string): boolean {
  return normalizeAuthToken(tokenStorage.getToken()) === normalizeAuthToken(token)
}

function assertCurrent({ identity, token }: Renewal) {
  if (!isBoundIdentityCurrent(identity, useAuthStore.getState())) {
    throw new Error("auth-identity-changed")
  }
  if (token && !isStoredToken(token)) throw new Error("auth-token-changed")
}

export async function refreshAccessToken(client: AxiosInstance, renewal: Renewal): Promise<string> {
  assertNoLocalStage()
  assertCurrent(renewal)
  const { refreshToken } = useAuthStore.getState()
  if (!refreshToken) throw new Error(NO_REFRESH_TOKEN)

  const { data } = await client.post<{ access_token?: unknown } | undefined>(
    "/auth/refresh",
    { refresh_token: refreshToken },
    { __caldrimoPreserveSessionOnAuthFailure: renewal.preserve },
  )
  assertCurrent(renewal)
  if (typeof data?.access_token !== "string") throw new Error("auth-refresh-unreadable")
  useAuthStore.getState().setToken(data.access_token)
  return data.access_token
}

const running = new Map<string, Promise<string>>()

/** Requests that fail with the same token share one renewal. */
export function sharedRenewal(client: AxiosInstance, renewal: Renewal): Promise<string> {
  const key = refreshFlightKey(renewal.identity, renewal.preserve, renewal.token)
  const joined = running.get(key)
  if (joined) return joined
  const started = refreshAccessToken(client, renewal).finally(() => running.delete(key))
  running.set(key, started)
  return started
}

/**
 * No network, a time-out or a failing service says nothing about the session, and neither does the
 * sign-in page of a hotel's network, whatever its status: only the service gives a `detail`.
 */
export function isRefusal(error: unknown): boolean {
  if (!isHttpError(error)) return error instanceof Error && error.message === NO_REFRESH_TOKEN
  const { status = 0, data } = error.response ?? {}
  if (typeof data !== "object" || !data?.detail) return false
  return status >= 400 && status < 500 && status !== 408 && status !== 429
}
