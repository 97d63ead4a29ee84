import { BUILD_CONFIG } from "@/core/config"
import { logger } from "@/core/log"
import { isNativeRuntime } from "@/core/platform"

/** The page's `auth` instance and the library functions that take it. */
export type FirebaseAuth = typeof import("./firebase")

/** Loads the page's Firebase Authentication; null in a build without Firebase settings. */
export async function firebaseAuth(): Promise<FirebaseAuth | null> {
  return BUILD_CONFIG.FIREBASE_API_KEY ? import("./firebase") : null
}

export const NativeAuthService = {
  async signInWithGoogle() {
    try {
      const { FirebaseAuthentication } = await import("@capacitor-firebase/authentication")
      return await FirebaseAuthentication.signInWithGoogle()
    } catch (error) {
      logger.error("Native Google Sign-In Error:", error)
      throw error
    }
  },
  async signOut(): Promise<void> {
    try {
      const { FirebaseAuthentication } = await import("@capacitor-firebase/authentication")
      await FirebaseAuthentication.signOut()
    } catch (error) {
      logger.error("Native Sign-Out Error:", error)
    }
  },
}

/** Ends the Firebase session on this device, unless it belongs to somebody else by now. */
export async function signOutFirebaseSession(firebaseUid?: string | null): Promise<void> {
  const warn = (error: unknown) =>
    logger.warn("[firebase] local sign-out failed after server revocation", error)
  // Also a phone signs in by e-mail through the page; only Google's sign-in is the plugin's.
  await Promise.all([
    isNativeRuntime() && signOutPhone(firebaseUid).catch(warn),
    signOutPage(firebaseUid).catch(warn),
  ])
}

async function signOutPhone(firebaseUid?: string | null) {
  if (firebaseUid) {
    const { FirebaseAuthentication } = await import("@capacitor-firebase/authentication")
    const { user } = await FirebaseAuthentication.getCurrentUser()
    if (user?.uid !== firebaseUid) return
  }
  await NativeAuthService.signOut()
}

async function signOutPage(firebaseUid?: string | null) {
  const firebase = await firebaseAuth()
  if (!firebase) return
  await firebase.auth.authStateReady()
  if (firebaseUid && firebase.auth.currentUser?.uid !== firebaseUid) return
  await firebase.signOut(firebase.auth)
}
