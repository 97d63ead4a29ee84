import { type ChangeEvent, useRef } from "react"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { OrganizerDisclosureText, writtenCounts } from "@/organizer/page/gate"
import { TeamActiveWarning } from "@/organizer/team/sheets"
import { PrivacyLine, PrivacySection } from "./PrivacySection"
import type { OrganizerRecovery } from "./useOrganizerRecovery"

const FAULTS = {
  "other-account": ["privacy-restore-other", "organizer.local.restore_other_account"],
  "invalid-file": ["privacy-restore-invalid", "organizer.local.restore_invalid"],
  restore: ["privacy-restore-error", "organizer.local.restore_error"],
} as const

export function PrivacyRestoreSection({ recovery }: { recovery: OrganizerRecovery }) {
  const { t } = useTranslation()
  const picker = useRef<HTMLInputElement>(null)
  const { ready, notice, chooseRestoreFile } = recovery
  const reason = notice.kind === "error" ? notice.reason : null
  const fault = reason && reason in FAULTS ? FAULTS[reason as keyof typeof FAULTS] : null

  function pick({ target }: ChangeEvent<HTMLInputElement>) {
    const file = target.files?.[0]
    // Otherwise the same file couldn't be picked a second time.
    target.value = ""
    if (file) void chooseRestoreFile(file)
  }

  return (
    <PrivacySection testId="privacy-restore" title={t("organizer.local.privacy_restore_title")}>
      <input
        ref={picker}
        type="file"
        hidden
        accept="application/json,.json"
        data-testid="privacy-restore-input"
        onChange={pick}
      />
      <Button
        variant="outline"
        data-testid="privacy-restore-button"
        disabled={!ready}
        onClick={() => picker.current?.click()}
      >
        {t("organizer.local.restore_button")}
      </Button>
      {notice.kind === "restore-confirm" && (
        <div data-testid="privacy-restore-confirm" className="grid gap-2">
          <OrganizerDisclosureText messages={["m6"]} />
          <TeamActiveWarning action="restore" />
          <Button
            variant="destructive"
            data-testid="privacy-restore-replace"
            onClick={() => void recovery.confirmRestore(notice)}
          >
            {t("organizer.local.restore_confirm")}
          </Button>
          <Button variant="outline" onClick={recovery.dismiss}>
            {t("organizer.local.cancel")}
          </Button>
        </div>
      )}
      {notice.kind === "areas-missing" && (
        <div data-testid="privacy-restore-areas" className="grid gap-2">
          <p role="alert" className="text-sm text-warn">
            {t("organizer.local.areas_missing")}
          </p>
          <Button
            data-testid="privacy-restore-without-areas"
            onClick={() => void recovery.restoreWithoutAreas(notice)}
          >
            {t("organizer.local.areas_missing_continue")}
          </Button>
          <Button variant="outline" onClick={recovery.dismiss}>
            {t("organizer.local.cancel")}
          </Button>
        </div>
      )}
      {notice.kind === "restored" && (
        <PrivacyLine testId="privacy-restored">
          {t("organizer.local.restore_done", writtenCounts(t, notice.rows))}
        </PrivacyLine>
      )}
      {fault && (
        <PrivacyLine alert testId={fault[0]}>
          {t(fault[1])}
        </PrivacyLine>
      )}
    </PrivacySection>
  )
}
