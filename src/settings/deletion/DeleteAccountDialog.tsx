import { TriangleAlert } from "lucide-react"
import { type FormEvent, useEffect, useState } from "react"
import { toast } from "sonner"
import { isHttpError, useFailureText } from "@/core/http"
import { lazyPart } from "@/core/lazy"
import { logger } from "@/core/log"
import { firebaseAuth, useAuthStore } from "@/core/session"
import {
  Button,
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
  Input,
  Label,
  Spinner,
} from "@/core/ui"
import { useTranslation } from "@/i18n"
import { type SignInProviderKind, signInProviderKind } from "./reauthentication"

// Comes with what proves who somebody is: after an update the server may lack that file.
const Confirmation = lazyPart(async () => {
  await firebaseAuth()
  return ConfirmationForm
})

interface DeleteAccountDialogProps {
  open: boolean
  onOpenChange(open: boolean): void
  requestDeletion(password?: string): Promise<unknown>
}

export function DeleteAccountDialog({
  open,
  onOpenChange,
  requestDeletion,
}: DeleteAccountDialogProps) {
  const { t } = useTranslation()
  const [isRunning, setRunning] = useState(false)
  return (
    <Dialog open={open} onOpenChange={(next) => !isRunning && onOpenChange(next)}>
      <DialogContent data-testid="delete-account-dialog">
        <DialogHeader>
          <DialogTitle className="flex items-center gap-2 pr-8 text-left text-destructive">
            <TriangleAlert aria-hidden className="size-5 shrink-0" />
            {t("settings.privacy.delete.dialog_title", "Delete your account?")}
          </DialogTitle>
          <DialogDescription className="text-left">
            {t(
              "settings.privacy.delete.dialog_warning",
              "This permanently deletes your account and all of your data. Please read this carefully.",
            )}
          </DialogDescription>
        </DialogHeader>
        <ul className="list-disc space-y-1 pl-5 text-sm">
          <li>{t("settings.privacy.delete.bullet_grace")}</li>
          <li>{t("settings.privacy.delete.bullet_irreversible")}</li>
          <li>{t("settings.privacy.delete.bullet_scope")}</li>
        </ul>
        <Confirmation
          requestDeletion={requestDeletion}
          isRunning={isRunning}
          onRunning={setRunning}
          onClose={() => onOpenChange(false)}
        />
      </DialogContent>
    </Dialog>
  )
}

interface ConfirmationFormProps {
  requestDeletion(password?: string): Promise<unknown>
  isRunning: boolean
  onRunning(isRunning: boolean): void
  onClose(): void
}

/** Exists only while the dialog is open, and so forgets what was typed when it closes. */
function ConfirmationForm(props: ConfirmationFormProps) {
  const { requestDeletion, isRunning, onRunning, onClose } = props
  const { t } = useTranslation()
  const failureText = useFailureText()
  const email = useAuthStore((state) => state.user?.email ?? "")
  const kind = useSignInProviderKind()
  const [typed, setTyped] = useState("")
  const [password, setPassword] = useState("")
  const [error, setError] = useState<string | null>(null)
  const plain = (text: string) => text.trim().toLowerCase()
  const needsPassword = kind === "password"
  const canConfirm =
    kind !== null &&
    plain(email) !== "" &&
    plain(typed) === plain(email) &&
    (!needsPassword || password !== "") &&
    !isRunning

  async function confirm(event: FormEvent) {
    event.preventDefault()
    if (!canConfirm) return
    setError(null)
    onRunning(true)
    try {
      await requestDeletion(needsPassword ? password : undefined)
      toast.success(
        t("settings.privacy.delete.scheduled_toast", "Your account is scheduled for deletion."),
      )
      onClose()
    } catch (failure) {
      logger.warn("[account] the deletion was not requested", failure)
      const text = isRefusedProof(failure)
        ? t("settings.privacy.delete.error", "We couldn't verify your identity. Please try again.")
        : t("common.something_went_wrong")
      setError(isSignInUnreachable(failure) ? t("common.offline") : failureText(failure, text))
    } finally {
      onRunning(false)
    }
  }

  return (
    <form className="flex flex-col gap-4" onSubmit={confirm}>
      <div className="flex flex-col gap-2">
        <Label htmlFor="delete-account-email" className="leading-snug wrap-anywhere">
          {t("settings.privacy.delete.confirm_label", "Type your email ({{email}}) to confirm:", {
            email,
          })}
        </Label>
        <Input
          id="delete-account-email"
          data-testid="delete-account-confirm-input"
          className="min-h-11"
          placeholder={email}
          autoComplete="off"
          autoCapitalize="none"
          spellCheck={false}
          value={typed}
          onChange={(event) => setTyped(event.target.value)}
        />
      </div>
      {needsPassword && (
        <Input
          type="password"
          data-testid="delete-account-password-input"
          className="min-h-11"
          placeholder={t("settings.privacy.delete.password_placeholder", "Your password")}
          aria-label={t("settings.privacy.delete.password_placeholder", "Your password")}
          autoComplete="current-password"
          value={password}
          onChange={(event) => setPassword(event.target.value)}
        />
      )}
      {error && (
        <p role="alert" data-testid="delete-account-error" className="text-sm text-destructive">
          {error}
        </p>
      )}
      <DialogFooter>
        <Button
          type="button"
          variant="outline"
          data-testid="delete-account-cancel"
          disabled={isRunning}
          onClick={onClose}
        >
          {t("settings.cancel", "Cancel")}
        </Button>
        <Button
          type="submit"
          variant="destructive"
          data-testid="delete-account-confirm"
          disabled={!canConfirm}
        >
          {isRunning && <Spinner className="size-4 text-current" />}
          {t("settings.privacy.delete.confirm_button", "Delete my account")}
        </Button>
      </DialogFooter>
    </form>
  )
}

/** Refused by the sign-in provider or by the service; a service that is broken refused nothing. */
function isRefusedProof(error: unknown): boolean {
  if (!isHttpError(error)) return true
  return [400, 401, 403, 422].includes(error.response?.status ?? 0)
}

const isSignInUnreachable = (error: unknown) =>
  (error as { code?: unknown } | null)?.code === "auth/network-request-failed"

/** Null until it is known. */
function useSignInProviderKind(): SignInProviderKind | null {
  const [kind, setKind] = useState<SignInProviderKind | null>(null)
  useEffect(() => {
    signInProviderKind().then(setKind, () => setKind("none"))
  }, [])
  return kind
}
