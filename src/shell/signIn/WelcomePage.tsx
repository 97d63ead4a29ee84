/*
 * Shows the sign-in screen: a logo, a card and a badge below it. The view held by useWelcomeAuth
 * decides which panel fills the card, and the panels get the same auth object, so the form and the
 * busy flag outlive a change of panel. A new view also moves the focus to the card and renews what
 * the back button is told.
 */
import { ShieldCheck } from "lucide-react"
import { useEffect, useRef, useState } from "react"
import { useBackButton } from "@/core/platform"
import { BrandLogo, Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { CredentialsForm } from "./CredentialsForm"
import { GoogleButton } from "./GoogleButton"
import { ForgotPasswordPanel, VerifyEmailPanel } from "./panels"
import { useWelcomeAuth, type WelcomeAuth } from "./useWelcomeAuth"
import "./welcome.css"

export default function WelcomePage() {
  const { t } = useTranslation()
  const auth = useWelcomeAuth()
  // Somebody who is in a hurry doesn't wait for the entrance.
  const [hurried, setHurried] = useState(false)
  // Called in the capture phase, so a press counts even when a control inside stops its
  // propagation. Nothing sets the flag back to false.
  const hurry = () => setHurried(true)
  // On the sign-in view the condition is false. From the other views the callback leads back there
  // and empties the form.
  useBackButton(auth.view !== "signIn", auth.backToSignIn)
  const card = useFocusOnChange(auth.view)

  return (
    <main
      data-hurried={hurried || undefined}
      onPointerDownCapture={hurry}
      onKeyDownCapture={hurry}
      className="welcome relative isolate flex min-h-dvh flex-col items-center justify-between gap-8 overflow-hidden px-[20px] pt-[max(2.5rem,var(--safe-top))] pb-[max(1.5rem,env(safe-area-inset-bottom))]"
    >
      <div aria-hidden="true" className="welcome-shape -top-40 -left-32 bg-leaf" />
      <div aria-hidden="true" className="welcome-shape -right-32 -bottom-40 bg-metric-humidity" />
      <header className="text-center">
        <h1>
          <BrandLogo className="welcome-logo w-[272px]" />
        </h1>
        <p className="welcome-enter mt-3 text-xs font-medium tracking-[0.3em] text-muted-foreground">
          CALDRIMO - V4
        </p>
      </header>
      <div
        ref={card}
        tabIndex={-1}
        className="welcome-enter w-full max-w-md rounded-2xl border bg-card/85 p-sheet shadow-sm outline-none backdrop-blur-xl sm:p-8"
      >
        <Panel auth={auth} />
      </div>
      <p className="welcome-badge flex items-center gap-2 rounded-full border bg-card/70 px-4 py-2 text-xs text-muted-foreground">
        <ShieldCheck className="size-4 text-leaf" aria-hidden="true" />
        {t("welcome.ssl_secure")}
      </p>
    </main>
  )
}

function Panel({ auth }: { auth: WelcomeAuth }) {
  const { t } = useTranslation()
  if (auth.view === "forgot" || auth.view === "forgotSent")
    return <ForgotPasswordPanel auth={auth} />
  if (auth.view === "verify") return <VerifyEmailPanel auth={auth} />
  // Only "signIn" and "register" get this far. The switch below uses setView rather than
  // backToSignIn, so that what was typed stays in the form.
  const isRegister = auth.view === "register"
  return (
    <div className="space-y-5">
      <CredentialsForm auth={auth} />
      {!isRegister && <GoogleButton onClick={auth.signInWithGoogle} />}
      <Button
        variant="ghost"
        className="w-full"
        onClick={() => auth.setView(isRegister ? "signIn" : "register")}
      >
        {t(isRegister ? "welcome.switch_to_login" : "welcome.switch_to_register")}
      </Button>
    </div>
  )
}

/** What had the focus is gone once another panel shows; this also scrolls the new one into view. */
function useFocusOnChange(view: string) {
  const ref = useRef<HTMLDivElement>(null)
  // Starts with the first view, so the effect returns early on mount and the page doesn't grab the
  // focus. Going from "signIn" to "forgot" differs from the stored view and focuses the card,
  // which can take it because of its tabIndex of -1.
  const shown = useRef(view)
  useEffect(() => {
    if (shown.current === view) return
    shown.current = view
    ref.current?.focus()
  }, [view])
  return ref
}
