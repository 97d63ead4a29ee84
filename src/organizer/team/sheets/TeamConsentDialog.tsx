import { useState } from "react"
import {
  Button,
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from "@/core/ui"
import { type TextKey, useTranslation } from "@/i18n"

const TEAM_CONSENT_POINTS = ["where", "what", "who", "effects"] as const

interface TeamConsentDialogProps {
  open: boolean
  noticeVersion: string
  busy: boolean
  errorKey: TextKey | null
  onAccept: () => void
  onCancel: () => void
}

export function TeamConsentDialog(props: TeamConsentDialogProps) {
  const { open, busy, onCancel } = props
  return (
    // What has been accepted is on its way, and cancelling wouldn't call it back.
    <Dialog open={open} onOpenChange={(next) => !next && !busy && onCancel()}>
      <DialogContent data-testid="team-consent-dialog">
        <ConsentForm {...props} />
      </DialogContent>
    </Dialog>
  )
}

/** Made anew with each opening, so nobody finds the box ticked. */
function ConsentForm({
  noticeVersion,
  busy,
  errorKey,
  onAccept,
  onCancel,
}: TeamConsentDialogProps) {
  const { t } = useTranslation()
  const [hasRead, setHasRead] = useState(false)
  return (
    <>
      <DialogHeader>
        <DialogTitle>{t("organizer.team.consent_title")}</DialogTitle>
        <DialogDescription>{t("organizer.team.consent_intro")}</DialogDescription>
      </DialogHeader>
      <ul data-testid="team-consent-points" className="grid gap-2 text-sm">
        {TEAM_CONSENT_POINTS.map((point) => (
          <li key={point} data-testid={`team-consent-${point}`}>
            <strong>{t(`organizer.team.consent_${point}_title`)}</strong>{" "}
            {t(`organizer.team.consent_${point}`)}
          </li>
        ))}
      </ul>
      <p data-testid="team-consent-version" className="text-xs text-muted-foreground">
        {t("organizer.team.consent_version", { version: noticeVersion })}
      </p>
      <label className="flex min-h-11 cursor-pointer items-center gap-3 text-sm">
        <input
          type="checkbox"
          data-testid="team-consent-check"
          checked={hasRead}
          onChange={(event) => setHasRead(event.target.checked)}
          className="size-5 shrink-0 accent-primary"
        />
        {t("organizer.team.consent_check")}
      </label>
      {errorKey && (
        <p role="alert" data-testid="team-consent-error" className="text-sm text-destructive">
          {t(errorKey)}
        </p>
      )}
      <DialogFooter>
        <Button variant="outline" disabled={busy} onClick={onCancel}>
          {t("organizer.local.cancel")}
        </Button>
        <Button data-testid="team-consent-accept" disabled={!hasRead || busy} onClick={onAccept}>
          {t("organizer.team.consent_accept")}
        </Button>
      </DialogFooter>
    </>
  )
}
