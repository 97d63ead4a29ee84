import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { OrganizerDisclosureText } from "@/organizer/page/gate"
import { TeamActiveWarning } from "@/organizer/team/sheets"
import { PrivacyLine, PrivacySection } from "./PrivacySection"
import type { OrganizerRecovery } from "./useOrganizerRecovery"

interface PrivacyRetireSectionProps {
  recovery: OrganizerRecovery
  /** How many rows there are, or null while nobody knows. */
  stored: number | null
}

export function PrivacyRetireSection({ recovery, stored }: PrivacyRetireSectionProps) {
  const { t } = useTranslation()
  const { notice } = recovery
  return (
    <PrivacySection testId="privacy-retire" title={t("organizer.local.privacy_retire_title")}>
      <OrganizerDisclosureText messages={["m7"]} />
      <TeamActiveWarning action="retire" />
      {stored === 0 && (
        <p data-testid="privacy-retire-empty" className="text-sm">
          {t("organizer.local.retire_nothing")}
        </p>
      )}
      {stored !== null && stored > 0 && <RetireButtons recovery={recovery} />}
      {notice.kind === "error" && notice.reason === "need-export" && (
        <PrivacyLine alert testId="privacy-retire-need-export">
          {t("organizer.local.retire_need_export")}
        </PrivacyLine>
      )}
      {notice.kind === "error" && notice.reason === "retire" && (
        <PrivacyLine alert testId="privacy-retire-error">
          {t("organizer.local.retire_error")}
        </PrivacyLine>
      )}
    </PrivacySection>
  )
}

function RetireButtons({ recovery }: { recovery: OrganizerRecovery }) {
  const { t } = useTranslation()
  const { ready, notice, hasVerifiedExport } = recovery
  if (notice.kind === "retire-confirm") {
    return (
      <div data-testid="privacy-retire-confirm" className="flex flex-wrap gap-2">
        <Button
          variant="destructive"
          data-testid="privacy-retire-confirm-loss"
          onClick={() => void recovery.confirmRetireWithoutExport()}
        >
          {t("organizer.local.retire_confirm_loss")}
        </Button>
        <Button variant="outline" onClick={recovery.dismiss}>
          {t("organizer.local.cancel")}
        </Button>
      </div>
    )
  }
  return (
    <div className="grid gap-2">
      <Button
        variant="destructive"
        data-testid="privacy-retire-with-export"
        disabled={!ready || !hasVerifiedExport}
        onClick={recovery.retireWithExport}
      >
        {t("organizer.local.retire_with_export")}
      </Button>
      <Button
        variant="outline"
        data-testid="privacy-retire-without-export"
        disabled={!ready}
        onClick={recovery.askRetireWithoutExport}
      >
        {t("organizer.local.retire_without_export")}
      </Button>
    </div>
  )
}
