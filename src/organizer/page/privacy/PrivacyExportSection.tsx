import { useAuthStore } from "@/core/session"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { OrganizerDisclosureText } from "@/organizer/page/gate"
import { PrivacyLine, PrivacySection } from "./PrivacySection"
import type { OrganizerRecovery } from "./useOrganizerRecovery"

export function PrivacyExportSection({ recovery }: { recovery: OrganizerRecovery }) {
  const { t } = useTranslation()
  const account = useAuthStore(({ user }) => user?.email ?? "")
  const { ready, notice, exportNow } = recovery
  return (
    <PrivacySection testId="privacy-export" title={t("organizer.local.privacy_export_title")}>
      <OrganizerDisclosureText messages={["m5", "export_without_areas"]} />
      <Button
        data-testid="privacy-export-button"
        disabled={!ready}
        onClick={() => void exportNow()}
      >
        {t("organizer.local.export_button")}
      </Button>
      {notice.kind === "exported" && (
        <PrivacyLine testId="privacy-exported">
          {t("organizer.local.export_done", { file: notice.fileName, account })}
        </PrivacyLine>
      )}
      {notice.kind === "error" && notice.reason === "export" && (
        <PrivacyLine alert testId="privacy-export-error">
          {t("organizer.local.export_error")}
        </PrivacyLine>
      )}
    </PrivacySection>
  )
}
