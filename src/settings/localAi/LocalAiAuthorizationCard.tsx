/*
 * Shows whether local AI is authorized and lets the user give or withdraw that. The state and both
 * actions come from the caller; the card itself only remembers whether the question before
 * revoking is open. Accepting acts on the first click, while revoking goes through the dialog.
 */
import { Shield, ShieldCheck } from "lucide-react"
import { useState } from "react"
import { Button, ConfirmDialog, OptionRow } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { LocalAiAuthorizationState } from "./useLocalAiAuthorization"

export function LocalAiAuthorizationCard(props: { authorization: LocalAiAuthorizationState }) {
  // ready picks icon, description and button together, so they can't disagree. busy locks
  // whichever button is drawn, which keeps a second click from starting the action twice.
  const { ready, busy, error, accept, revoke } = props.authorization
  const { t } = useTranslation()
  // The revoke button only sets this; revoke itself is called from the dialog's onConfirm.
  const [isAsking, setAsking] = useState(false)
  const text = "settings.local_ai.authorization"
  return (
    <div data-testid="local-ai-activation-card" data-authorized={ready}>
      <OptionRow
        icon={ready ? <ShieldCheck /> : <Shield />}
        title={t(`${text}.title`)}
        description={t(ready ? `${text}.active` : `${text}.description`)}
      >
        {ready ? (
          <Button variant="outline" disabled={busy} onClick={() => setAsking(true)}>
            {t(`${text}.revoke`)}
          </Button>
        ) : (
          <Button disabled={busy} onClick={accept}>
            {t(`${text}.accept`)}
          </Button>
        )}
      </OptionRow>
      {error && (
        <p role="alert" className="px-4 pb-4 text-sm text-danger">
          {t(`${text}.error`)}
        </p>
      )}
      <ConfirmDialog
        data-testid="local-ai-revoke-dialog"
        open={isAsking}
        onOpenChange={setAsking}
        title={t(`${text}.revoke_confirm_title`)}
        description={t(`${text}.revoke_confirm_description`)}
        cancelLabel={t("settings.local_ai.actions.cancel")}
        confirmLabel={t(`${text}.revoke_confirm`)}
        destructive
        onConfirm={() => void revoke()}
      />
    </div>
  )
}
