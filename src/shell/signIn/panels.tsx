/*
 * Renders the card's contents for confirming an address and for resetting a password. The panels
 * keep no state of their own: they read the form, the view and the busy flag from the auth object
 * and call its actions, which change the view in turn. Message gives the two purely informing
 * views their common layout.
 */
import { CircleCheck, type LucideIcon, Mail, MailCheck } from "lucide-react"
import type { ReactNode } from "react"
import { Button, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { IconField } from "./IconField"
import type { WelcomeAuth } from "./useWelcomeAuth"

/**
 * The address in the text comes from the form, which is why the form must not be emptied on the
 * way to this view.
 */
export function VerifyEmailPanel({ auth }: { auth: WelcomeAuth }) {
  const { t } = useTranslation()
  return (
    <Message
      icon={CircleCheck}
      title={t("welcome.verify_title")}
      text={t("welcome.verify_desc", { email: auth.form.email })}
    >
      <Button disabled={auth.isLoading} onClick={auth.checkVerification} className="h-12 text-base">
        {auth.isLoading && <Spinner className="text-current" />}
        {t(auth.isLoading ? "welcome.checking" : "welcome.verify_button")}
      </Button>
      <Button variant="link" onClick={auth.resendVerificationEmail}>
        {t("welcome.resend_button")}
      </Button>
      <Button variant="link" onClick={auth.backToSignIn} className="-mt-3 text-muted-foreground">
        {t("welcome.back_to_register")}
      </Button>
    </Message>
  )
}

/**
 * Serves both "forgot" and "forgotSent". Once the request has succeeded, sendPasswordReset sets
 * the second view and the form gives way to the message.
 */
export function ForgotPasswordPanel({ auth }: { auth: WelcomeAuth }) {
  const { t } = useTranslation()
  const { form, change, isLoading } = auth
  const back = (
    <Button variant="link" onClick={auth.backToSignIn}>
      {t("welcome.forgot_back")}
    </Button>
  )

  // The address can still be named here because sending doesn't clear the form; the link back
  // does.
  if (auth.view === "forgotSent") {
    return (
      <Message
        icon={MailCheck}
        title={t("welcome.forgot_sent_title")}
        text={t("welcome.forgot_sent_desc", { email: form.email })}
      >
        {back}
      </Message>
    )
  }
  // While a request runs, the disabled submit button also keeps Enter from sending a second one,
  // since browsers don't submit a form whose default button is disabled.
  return (
    <form
      // The screen's own check names what is wrong with an address.
      noValidate
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and load the page anew. The
        // promise can be dropped because sendPasswordReset reports a failed request in a toast.
        event.preventDefault()
        void auth.sendPasswordReset()
      }}
      className="flex flex-col gap-5"
    >
      <div>
        <h1 className="text-title font-semibold">{t("welcome.forgot_title")}</h1>
        <p className="mt-1.5 text-sm text-muted-foreground">{t("welcome.forgot_desc")}</p>
      </div>
      <IconField
        label={t("welcome.email_label")}
        icon={Mail}
        type="email"
        autoComplete="email"
        placeholder={t("welcome.email_placeholder")}
        value={form.email}
        onChange={(event) => change({ email: event.target.value })}
      />
      <Button type="submit" disabled={isLoading} className="h-12 text-base">
        {isLoading && <Spinner className="text-current" />}
        {t(isLoading ? "welcome.forgot_sending" : "welcome.forgot_send")}
      </Button>
      {back}
    </form>
  )
}

type MessageProps = { icon: LucideIcon; title: string; text: string; children: ReactNode }

/**
 * The icon is renamed with a capital because JSX takes a lowercase tag for an HTML element. The
 * text may break anywhere, so that a long address doesn't widen the card.
 */
function Message({ icon: Icon, title, text, children }: MessageProps) {
  return (
    <div className="flex flex-col gap-4 text-center">
      <span className="mx-auto flex size-16 items-center justify-center rounded-full bg-accent text-accent-foreground">
        <Icon className="size-8" strokeWidth={1.7} aria-hidden="true" />
      </span>
      <h1 className="text-title font-semibold">{title}</h1>
      <p className="text-sm leading-relaxed wrap-anywhere text-muted-foreground">{text}</p>
      {children}
    </div>
  )
}
