/*
 * Keeps the state of the sign-in screen and runs its requests. Firebase identifies the person
 * first; startSession then exchanges the ID token for the service's own session and puts it in the
 * auth store. With a password, an unconfirmed address leads to the verify view instead, and the
 * session starts only after the check there. Most actions run inside busy, which owns the loading
 * flag, and failures reach the user as toasts.
 */
import { useState } from "react"
import { toast } from "sonner"
import { failureReason } from "@/core/http"
import { logger, reportError } from "@/core/log"
import { type FirebaseAuth, firebaseAuth, isSignInKept, useAuthStore } from "@/core/session"
import { i18n, type TextKey } from "@/i18n"
import { failureNotice, firebaseCode } from "./failureNotice"
import { signInToGoogle } from "./googleSignIn"
import { type Credentials, isEmail, registrationFault, signInFault } from "./model/rules"
import { exchangeFirebaseToken, requestPasswordReset, requestVerificationEmail } from "./requests"

export type WelcomeView = "signIn" | "register" | "verify" | "forgot" | "forgotSent"

const EMPTY_FORM: Credentials = { name: "", email: "", password: "", confirmPassword: "" }
const TIME_TO_READ_MS = 20_000

export function useWelcomeAuth() {
  const [view, setView] = useState<WelcomeView>("signIn")
  const [form, setForm] = useState(EMPTY_FORM)
  const [isLoading, setLoading] = useState(false)

  const backToSignIn = () => {
    setForm(EMPTY_FORM)
    setView("signIn")
  }

  /** Runs one request of the screen, with the busy state around it. */
  const busy = async (run: () => Promise<void>, onFailure: (error: unknown) => void) => {
    setLoading(true)
    try {
      await run()
    } catch (error) {
      // The error ends here, so the promise resolves after a failed request too, and callers
      // needn't catch anything.
      onFailure(error)
    } finally {
      setLoading(false)
    }
  }

  const signIn = async (firebase: FirebaseAuth) => {
    const fault = signInFault(form)
    if (fault) return void toast.error(i18n.t(fault))
    const { user } = await firebase.signInWithEmailAndPassword(
      firebase.auth,
      form.email,
      form.password,
    )
    // The person stays signed in to Firebase, and checkVerification relies on that when it reads
    // currentUser.
    if (!user.emailVerified) {
      toast.error(i18n.t("welcome.verify_pending_error"))
      return setView("verify")
    }
    await startSession(await user.getIdToken(), user.uid, "welcome.welcome_back")
  }

  const register = async (firebase: FirebaseAuth) => {
    const fault = registrationFault(form)
    if (fault) return void toast.error(i18n.t(fault))
    const { user } = await firebase
      .createUserWithEmailAndPassword(firebase.auth, form.email, form.password)
      .catch((error: unknown) => {
        // Only a taken address is handled here, by a null user; other errors go on to the failure
        // handler of busy.
        if (firebaseCode(error) !== "auth/email-already-in-use") throw error
        return { user: null }
      })
    if (!user) {
      toast.info(i18n.t("welcome.account_exists"))
      // The name and address stay, so that only the password has to be typed again.
      setForm({ ...form, password: "", confirmPassword: "" })
      return setView("signIn")
    }
    await firebase.updateProfile(user, { displayName: form.name })
    // Forces a new token, since the one from before updateProfile doesn't carry the name.
    await user.getIdToken(true)
    // Comes before the mail is requested: the account exists by now, so if sending fails the
    // person is already where it can be sent again.
    setView("verify")
    await requestVerificationEmail(form.email, mailLanguage(), user)
    toast.success(i18n.t("welcome.verify_sent"))
  }

  const submitCredentials = () =>
    busy(
      async () => {
        const firebase = await requireFirebaseAuth()
        if (firebase) await (view === "register" ? register : signIn)(firebase)
      },
      (error) => toast.error(failureNotice(error)),
    )

  const checkVerification = () =>
    busy(
      async () => {
        const firebase = await requireFirebaseAuth()
        const user = firebase?.auth.currentUser
        if (!user) return backToSignIn()
        // emailVerified is a local copy that doesn't change when the link in the mail is opened,
        // so it has to be fetched.
        await user.reload()
        if (!user.emailVerified) return void toast.error(i18n.t("welcome.verify_error"))
        // The cached token may still say that the address is unverified, hence the forced refresh.
        await startSession(await user.getIdToken(true), user.uid, "welcome.email_verified_success")
      },
      (error) => {
        logger.error("[auth] verification check failed", error)
        toast.error(i18n.t("welcome.check_error"))
      },
    )

  const resendVerificationEmail = async () => {
    const user = (await requireFirebaseAuth())?.auth.currentUser
    if (!user) return void toast.error(i18n.t("welcome.login_or_register_first"))
    try {
      await requestVerificationEmail(user.email ?? "", i18n.language || "en", user)
      toast.success(i18n.t("welcome.verification_resent"))
    } catch (error) {
      logger.error("[auth] resending the verification mail failed", error)
      toast.error(failureReason(error, i18n.t("welcome.resend_error")))
    }
  }

  const sendPasswordReset = async () => {
    // Checked outside busy, so a malformed address causes neither a loading state nor a request.
    if (!isEmail(form.email)) return void toast.error(i18n.t("welcome.forgot_invalid_email"))
    await busy(
      async () => {
        await requestPasswordReset(form.email, mailLanguage())
        // Reached only when the request succeeded. After a failure the form stays, with its
        // address.
        setView("forgotSent")
      },
      (error) => {
        logger.error("[auth] password reset failed", error)
        toast.error(i18n.t("welcome.forgot_error"))
      },
    )
  }

  const signInWithGoogle = () =>
    busy(
      async () => {
        const google = await signInToGoogle()
        if (!google) return
        await startSession(google.idToken, google.uid, "welcome.login_success")
      },
      (error) => {
        reportError(error, { level: "silent", context: "google-login" })
        toast.error(
          firebaseCode(error)
            ? failureNotice(error)
            : failureReason(error, i18n.t("welcome.google_error")),
        )
      },
    )

  return {
    view,
    setView,
    form,
    // Builds on the latest state, not on the rendered one, so two changes in a row, as when a
    // browser fills in address and password, both remain.
    change: (members: Partial<Credentials>) => setForm((before) => ({ ...before, ...members })),
    isLoading,
    backToSignIn,
    submitCredentials,
    checkVerification,
    resendVerificationEmail,
    sendPasswordReset,
    signInWithGoogle,
  }
}

export type WelcomeAuth = ReturnType<typeof useWelcomeAuth>

/**
 * On null the user has already been told, so callers can simply stop.
 */
async function requireFirebaseAuth(): Promise<FirebaseAuth | null> {
  const firebase = await firebaseAuth()
  if (!firebase) toast.error(i18n.t("welcome.firebase_not_configured"))
  return firebase
}

/**
 * The exchange comes first, so a failure leaves the auth store untouched. The warning at the end
 * doesn't undo the sign-in: it takes the greeting's place and stays for 20 seconds.
 */
async function startSession(idToken: string, firebaseUid: string, greeting: TextKey) {
  const session = await exchangeFirebaseToken(idToken)
  useAuthStore
    .getState()
    .setAuth(session.user, session.access_token, session.refresh_token, firebaseUid)
  if (await isSignInKept()) toast.success(i18n.t(greeting))
  else toast.warning(i18n.t("welcome.sign_in_not_kept"), { duration: TIME_TO_READ_MS })
}

/**
 * "pt-BR" becomes "pt"; a language that isn't set becomes "en".
 */
const mailLanguage = () => i18n.language?.split("-")[0] || "en"
