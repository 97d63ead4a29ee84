import { client, isHttpError } from "@/core/http"
import { getPlatformKind } from "@/core/platform"

export type PushRegistration =
  "idle" | "unavailable" | "permission-denied" | "registered" | "offline"

const SUBSCRIPTIONS = "/notifications/push/subscriptions"
/** Signing out waits for the removal. */
const REMOVAL_TIMEOUT_MS = 5000

let lastToken: string | null = null

const loadMessaging = () => import("@capacitor-firebase/messaging")

export async function subscribeToken(token: string): Promise<void> {
  lastToken = token
  await client.post(SUBSCRIPTIONS, { platform: "android", token })
}

export async function registerPush(): Promise<PushRegistration> {
  if (getPlatformKind() !== "native") return "unavailable"
  const { FirebaseMessaging } = await loadMessaging()
  const { receive } = await FirebaseMessaging.requestPermissions()
  if (receive !== "granted") return "permission-denied"
  const { token } = await FirebaseMessaging.getToken()
  try {
    await subscribeToken(token)
    return "registered"
  } catch (error) {
    if (isHttpError(error) && error.code === "ERR_NETWORK") return "offline"
    throw error
  }
}

export async function isPushAllowed(): Promise<boolean> {
  const { FirebaseMessaging } = await loadMessaging()
  return (await FirebaseMessaging.checkPermissions()).receive === "granted"
}

export async function unregisterPush(): Promise<void> {
  if (getPlatformKind() !== "native" || !lastToken) return
  const token = lastToken
  lastToken = null
  await client
    .delete(SUBSCRIPTIONS, {
      data: { token },
      timeout: REMOVAL_TIMEOUT_MS,
      // Whether the session ends is for the sign-out that follows to decide.
      __caldrimoPreserveSessionOnAuthFailure: true,
    })
    .catch(() => undefined)
}

/**
 * A session that was ended from elsewhere can't delete its subscription any more. Without its token
 * the phone gets no more of that user's pushes.
 */
export async function forgetPushToken(): Promise<void> {
  if (getPlatformKind() !== "native") return
  const { FirebaseMessaging } = await loadMessaging()
  await FirebaseMessaging.deleteToken()
  lastToken = null
}
