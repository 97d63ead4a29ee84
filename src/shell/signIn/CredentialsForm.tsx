import { ArrowRight, Eye, EyeOff, Lock, Mail, User } from "lucide-react"
import { useState } from "react"
import { Button, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { IconField } from "./IconField"
import { PasswordStrengthMeter } from "./PasswordStrengthMeter"
import type { WelcomeAuth } from "./useWelcomeAuth"

export function CredentialsForm({ auth }: { auth: WelcomeAuth }) {
  const { t } = useTranslation()
  const { form, change, isLoading } = auth
  const isRegister = auth.view === "register"
  const [showPassword, setShowPassword] = useState(false)

  return (
    <form
      noValidate
      onSubmit={(event) => {
        event.preventDefault()
        void auth.submitCredentials()
      }}
      className="space-y-5"
    >
      {isRegister && (
        <IconField
          label={t("welcome.name_label")}
          icon={User}
          autoComplete="name"
          placeholder={t("welcome.name_placeholder")}
          value={form.name}
          onChange={(event) => change({ name: event.target.value })}
        />
      )}
      <IconField
        label={t("welcome.email_label")}
        icon={Mail}
        type="email"
        autoComplete="email"
        placeholder={t("welcome.email_placeholder")}
        value={form.email}
        onChange={(event) => change({ email: event.target.value })}
      />
      <div className="space-y-3">
        <IconField
          label={t("welcome.password_label")}
          icon={Lock}
          type={showPassword ? "text" : "password"}
          autoComplete={isRegister ? "new-password" : "current-password"}
          placeholder="••••••••"
          value={form.password}
          onChange={(event) => change({ password: event.target.value })}
          end={
            <button
              type="button"
              aria-label={t("welcome.show_password")}
              aria-pressed={showPassword}
              onClick={() => setShowPassword(!showPassword)}
              className="absolute inset-y-0 right-0 flex w-[48px] items-center justify-center rounded-md text-muted-foreground hover:text-foreground"
            >
              {showPassword ? <EyeOff className="size-4" /> : <Eye className="size-4" />}
            </button>
          }
        />
        {isRegister ? (
          <PasswordStrengthMeter password={form.password} />
        ) : (
          <button
            type="button"
            onClick={() => auth.setView("forgot")}
            className="touch-target ml-auto block text-sm text-muted-foreground underline-offset-4 hover:text-foreground hover:underline"
          >
            {t("welcome.forgot")}
          </button>
        )}
      </div>
      {isRegister && (
        <IconField
          label={t("welcome.confirm_password_label")}
          icon={Lock}
          type="password"
          autoComplete="new-password"
          placeholder="••••••••"
          value={form.confirmPassword}
          onChange={(event) => change({ confirmPassword: event.target.value })}
        />
      )}
      <Button type="submit" disabled={isLoading} className="h-12 w-full text-base">
        {isLoading && <Spinner className="text-current" />}
        {isLoading
          ? t(isRegister ? "welcome.creating" : "welcome.verifying")
          : t(isRegister ? "welcome.register_button" : "welcome.login_button")}
        {!isLoading && <ArrowRight aria-hidden="true" />}
      </Button>
    </form>
  )
}
