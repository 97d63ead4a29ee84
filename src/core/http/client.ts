import { onlineManager } from "@tanstack/react-query"
import axios, { AxiosError, type AxiosResponse, type InternalAxiosRequestConfig } from "axios"
import { toast } from "sonner"
import { hearAnswerDate } from "@/core/clock"
import { BUILD_CONFIG, isLocalServiceUrl } from "@/core/config"
import { logger } from "@/core/log"
import { hasNetwork, noteNetwork } from "@/core/platform"
import {
  type BoundIdentity,
  currentBoundIdentity,
  isBoundIdentityCurrent,
  isLikelyJwt,
  normalizeAuthToken,
  onUserChange,
  sendSignOutThrough,
  signOutFirebaseSession,
  tokenStorage,
  useAuthStore,
} from "@/core/session"
import { useTermsGateStore } from "@/core/terms"
import { i18n } from "@/i18n"
import { type HttpError, hideRequest, isHttpError, WEB_PAGE_ANSWERED } from "./httpError"
import { assertNoLocalStage, LOCAL_STAGE_ACTIVE } from "./localStage"
import { isLocalOnly, mayWaitForTerms } from "./model/addresses"
import { noteIfOffline } from "./offline"
import { isRefusal, isStoredToken, refreshAccessToken, sharedRenewal } from "./renewal"

export interface ApiRequestOptions {
  __caldrimoAskedAt?: number
  __caldrimoBoundIdentity?: BoundIdentity
  __caldrimoBoundToken?: string
  /** A failed token renewal for this request must not end the local session. */
  __caldrimoPreserveSessionOnAuthFailure?: boolean
  _retry?: boolean
  _termsRetry?: boolean
}

declare module "axios" {
  interface AxiosRequestConfig extends ApiRequestOptions {}
}

const configuredUrl = BUILD_CONFIG.API_URL ?? ""
const useProxy4010 = isLocalServiceUrl(configuredUrl)
const baseURL = useProxy4010 ? "/api/v1" : configuredUrl

export const client = axios.create({
  baseURL,
  timeout: 60_000,
  headers: {
    "Content-Type": "application/json",
    ...(useProxy4010 ? {} : { "bypass-tunnel-reminder": "true" }),
  },
})

if (typeof window !== "undefined") {
  logger.info("[api] runtime config", {
    configuredUrl,
    useProxy4010,
    resolvedBaseURL: baseURL || "(empty)",
  })
}

client.interceptors.request.use(prepare)
client.interceptors.response.use(
  (answer) => {
    if (!isIdentityCurrent(answer.config)) throw new Error("auth-identity-changed")
    if (isWebPage(answer)) {
      throw hideRequest(new AxiosError(WEB_PAGE_ANSWERED, AxiosError.ERR_NETWORK, answer.config))
    }
    const askedAt = answer.config.__caldrimoAskedAt ?? 0
    hearAnswerDate(answer.headers.date, askedAt)
    noteNetwork(askedAt)
    // A read that failed once would wait for the browser's word.
    if (hasNetwork()) onlineManager.setOnline(true)
    return answer
  },
  (error: unknown) => {
    if (!isHttpError(error) || !error.config) throw error
    noteIfOffline(error)
    const request = error.config
    return recover(hideRequest(error), request)
  },
)

sendSignOutThrough(client)

// A call that waits for the previous user's consent would otherwise hang, and the next user would
// meet the previous one's dialog.
onUserChange(() => useTermsGateStore.getState().reset())

/** The persisted access token, when it looks like one. */
export function getAuthTokenFromStorage(): string | null {
  const token = normalizeAuthToken(tokenStorage.getToken())
  return token && isLikelyJwt(token) ? token : null
}

/** The identity that an answer or a failure belongs to, which may hold a renewed token. */
export function answeredIdentity<Sent extends BoundIdentity | undefined>(
  answer: unknown,
  sentAs: Sent,
): BoundIdentity | Sent {
  const { config } = (answer ?? {}) as { config?: ApiRequestOptions }
  return config?.__caldrimoBoundIdentity ?? sentAs
}

/** Renews the token for a claim that has found it expired. */
export function refreshAuthForV3(identity: BoundIdentity): Promise<string> {
  return refreshAccessToken(client, { identity, preserve: false, token: identity.token })
}

/** For calls whose refusal doesn't renew the token. A failure leaves the session as it is. */
export function renewAccessToken(): Promise<string> {
  const identity = currentBoundIdentity() ?? undefined
  return sharedRenewal(client, { identity, preserve: true, token: identity?.token })
}

/**
 * A hotel's sign-in page, say, answers in the service's place: the service was not reached. Not
 * every such page names its type.
 */
function isWebPage({ headers, data }: AxiosResponse): boolean {
  if (String(headers["content-type"] ?? "").startsWith("text/html")) return true
  return typeof data === "string" && data.trimStart().startsWith("<")
}

function isIdentityCurrent(request: InternalAxiosRequestConfig): boolean {
  return isBoundIdentityCurrent(request.__caldrimoBoundIdentity, useAuthStore.getState())
}

function prepare(request: InternalAxiosRequestConfig): InternalAxiosRequestConfig {
  const url = request.url ?? ""
  const { user } = useAuthStore.getState()
  if (user) {
    request.__caldrimoBoundIdentity ??= { tenantId: user.tenant_id, userId: user.id }
  }
  assertNoLocalStage()
  if (isLocalOnly(url)) {
    logger.error("[AREAS-GUARD-ROOMS] blocked HTTP request to local-only route", url)
    throw new Error(`[api] Forbidden HTTP request to local-only route: ${url}`)
  }
  request.__caldrimoAskedAt = Date.now()
  if (url.includes("/auth/firebase-token")) return request

  attachToken(request)
  if (url.includes("/devices/provision-status") || url.includes("/claim-device")) {
    const address = `${baseURL.replace(/\/+$/, "")}/${url.replace(/^\//, "")}`
    logger.info(`[api][provisioning] ${(request.method ?? "get").toUpperCase()} ${address}`, {
      hasAuth: request.headers.has("Authorization"),
    })
  }
  return request
}

function attachToken(request: InternalAxiosRequestConfig) {
  const given =
    request.__caldrimoBoundToken ||
    request.headers.get("Authorization") ||
    getAuthTokenFromStorage()
  if (!given) return
  const token = typeof given === "string" ? normalizeAuthToken(given) : null
  if (token) request.__caldrimoBoundToken = token
  request.headers.set("Authorization", token ? `Bearer ${token}` : given)
}

async function recover(failure: HttpError, request: InternalAxiosRequestConfig) {
  const status = failure.response?.status
  if (status === 403 && demandsTerms(failure) && !request._termsRetry) {
    if (mayWaitForTerms(request.url ?? "")) return resendAfterTerms(failure, request)
  }
  if (status === 401) return resendAfterRenewal(failure, request)
  throw failure
}

function demandsTerms(failure: HttpError): boolean {
  const detail = failure.response?.data?.detail
  return typeof detail === "object" && detail?.error_code === "terms_reaccept_required"
}

async function resendAfterTerms(failure: HttpError, request: InternalAxiosRequestConfig) {
  const outcome = await useTermsGateStore.getState().requireReaccept()
  if (outcome === "dropped") throw failure
  return client({ ...request, _termsRetry: true })
}

async function resendAfterRenewal(failure: HttpError, request: InternalAxiosRequestConfig) {
  const url = request.url ?? ""
  if (!isIdentityCurrent(request)) throw failure
  if (url.includes("/ai/v1")) {
    logger.warn("[ai] 401 on non-critical AI plane — not refreshing/logging out", url)
    throw failure
  }
  if (url.includes("/auth/firebase-token") || url.includes("/auth/register")) throw failure
  if (request._retry || url.includes("/auth/refresh")) {
    logger.error("[auth] Refresh failed or retry loop — handling local session state")
    if (isRefusal(failure)) endSessionOf(request)
    throw failure
  }

  const token = renewedMeanwhile(request) ?? (await renewFor(request, failure))
  const identity = request.__caldrimoBoundIdentity && { ...request.__caldrimoBoundIdentity, token }
  if (!isBoundIdentityCurrent(identity, useAuthStore.getState())) throw failure
  request.headers.set("Authorization", `Bearer ${token}`)
  return client({
    ...request,
    _retry: true,
    __caldrimoBoundIdentity: identity,
    __caldrimoBoundToken: token,
  })
}

/** A slow 401 may arrive when another request has already renewed the token it was sent with. */
function renewedMeanwhile(request: InternalAxiosRequestConfig): string | null {
  const sentWith = request.__caldrimoBoundToken
  return sentWith && !isStoredToken(sentWith) ? getAuthTokenFromStorage() : null
}

async function renewFor(request: InternalAxiosRequestConfig, failure: HttpError): Promise<string> {
  try {
    return await sharedRenewal(client, {
      identity: request.__caldrimoBoundIdentity,
      preserve: request.__caldrimoPreserveSessionOnAuthFailure ?? false,
      token: request.__caldrimoBoundToken,
    })
  } catch (error) {
    const reason = error instanceof Error ? error.message : ""
    if (reason === "auth-identity-changed") throw failure
    if (reason !== LOCAL_STAGE_ACTIVE) {
      logger.error("[auth] Token refresh error — handling local session state", error)
      if (isRefusal(error)) endSessionOf(request)
    }
    throw error
  }
}

/** Keeps a newer session that has replaced the failed one meanwhile. */
function endSessionOf(request: InternalAxiosRequestConfig) {
  if (request.__caldrimoPreserveSessionOnAuthFailure) return
  const token = request.__caldrimoBoundToken
  if (token && !isStoredToken(token)) return
  const { isAuthenticated, firebaseUid, clearLocalSession } = useAuthStore.getState()
  if (!isAuthenticated) return
  // Before the session goes, and with it the user's language.
  toast.info(i18n.t("welcome.session_ended"), { id: "session-ended", duration: 10_000 })
  clearLocalSession()
  // What Firebase keeps on the device would open a new session, for a thief too.
  void signOutFirebaseSession(firebaseUid)
}
