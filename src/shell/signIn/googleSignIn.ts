/*
 * Signs in with Google and returns a Firebase ID token with the uid it belongs to. The native
 * runtime uses the Capacitor plugin; a page uses tokens from the desktop bridge if that offers
 * them, and otherwise a popup. Failures reject the promise, so null is left for the page without
 * Firebase.
 */
import { getDesktopBridge, isNativeRuntime } from "@/core/platform"
import { firebaseAuth, NativeAuthService } from "@/core/session"

type GoogleSession = { idToken: string; uid: string }

/** Null when this build has no Firebase to sign in to. */
export function signInToGoogle(): Promise<GoogleSession | null> {
  return isNativeRuntime() ? signInOnPhone() : signInOnPage()
}

async function signInOnPhone(): Promise<GoogleSession> {
  // Imported here so that a page, which never takes this path, doesn't load the plugin.
  const { FirebaseAuthentication } = await import("@capacitor-firebase/authentication")
  const signedIn = await NativeAuthService.signInWithGoogle()
  const uid = signedIn.user?.uid
  if (!uid) throw new Error("native-user-unavailable")
  const { token } = await FirebaseAuthentication.getIdToken({ forceRefresh: false })
  // The account can change while the token is being fetched. Comparing the uid afterwards keeps
  // one person's token from being returned with another's uid.
  const { user } = await FirebaseAuthentication.getCurrentUser()
  if (user?.uid !== uid) throw new Error("native-identity-changed")
  return { idToken: token, uid }
}

async function signInOnPage(): Promise<GoogleSession | null> {
  const firebase = await firebaseAuth()
  if (!firebase) return null
  const desktop = getDesktopBridge()
  // The bridge hands over Google's tokens, which Firebase accepts only as a credential; the popup
  // does both steps in one.
  const { user } = desktop?.googleSignIn
    ? await firebase.signInWithCredential(
        firebase.auth,
        credentialOf(firebase, await desktop.googleSignIn()),
      )
    : await firebase.signInWithPopup(
        firebase.auth,
        new firebase.GoogleAuthProvider(),
        firebase.browserPopupRedirectResolver,
      )
  return { idToken: await user.getIdToken(), uid: user.uid }
}

function credentialOf(
  { GoogleAuthProvider }: NonNullable<Awaited<ReturnType<typeof firebaseAuth>>>,
  tokens: { idToken: string; accessToken?: string },
) {
  return GoogleAuthProvider.credential(tokens.idToken, tokens.accessToken)
}
