import { isEndToEndMode } from "@/core/config"
import { isNativeRuntime } from "@/core/platform"
import { firebaseAuth, NativeAuthService, useAuthStore } from "@/core/session"

export type SignInProviderKind = "password" | "google" | "none"

const KINDS: Record<string, SignInProviderKind> = { password: "password", "google.com": "google" }

async function currentFirebase() {
  const firebase = await firebaseAuth()
  await firebase?.auth.authStateReady()
  return { firebase, user: firebase?.auth.currentUser ?? null }
}

export async function signInProviderKind(): Promise<SignInProviderKind> {
  const { user } = await currentFirebase()
  return KINDS[user?.providerData[0]?.providerId ?? ""] ?? "none"
}

/** The proof must come from the account that is signed in here, not from another of the same person. */
function isSessionAccount(uid: string | undefined): boolean {
  const { firebaseUid } = useAuthStore.getState()
  return uid !== undefined && (firebaseUid === null || firebaseUid === uid)
}

/** Lets the user prove who they are once more; gives a fresh Firebase ID token. */
export async function reauthenticateForDeletion(password?: string): Promise<string> {
  if (isEndToEndMode()) return "e2e-reauth-token"
  const { firebase, user } = await currentFirebase()
  if (firebase && user && (await signInProviderKind()) === "password") {
    if (!password) throw new Error("password-required")
    if (!isSessionAccount(user.uid)) throw new Error("reauth-failed")
    const credential = firebase.EmailAuthProvider.credential(user.email ?? "", password)
    await firebase.reauthenticateWithCredential(user, credential)
    return user.getIdToken(true)
  }
  if (isNativeRuntime()) return reauthenticateOnPhone()
  if (!firebase || !user) throw new Error("not-authenticated")
  if (!isSessionAccount(user.uid)) throw new Error("reauth-failed")
  await firebase.reauthenticateWithPopup(
    user,
    new firebase.GoogleAuthProvider(),
    firebase.browserPopupRedirectResolver,
  )
  return user.getIdToken(true)
}

async function reauthenticateOnPhone(): Promise<string> {
  const { user } = await NativeAuthService.signInWithGoogle()
  if (!isSessionAccount(user?.uid)) {
    // Signing out later would leave the other account on the phone.
    await NativeAuthService.signOut()
    throw new Error("reauth-failed")
  }
  const { FirebaseAuthentication } = await import("@capacitor-firebase/authentication")
  const { token } = await FirebaseAuthentication.getIdToken({ forceRefresh: true })
  if (!token) throw new Error("reauth-failed")
  return token
}
