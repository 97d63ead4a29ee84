import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { LegalDialog } from "./LegalDialog"
import { getPrivacyPolicy } from "./policyTexts"

export function PrivacyPolicyModal({ onClose }: { onClose(): void }) {
  const { t, i18n } = useTranslation()
  const { text } = getPrivacyPolicy((i18n.language ?? "en").slice(0, 2))
  return (
    <LegalDialog
      data-testid="privacy-policy-modal"
      title={t("settings.privacy_policy_modal_title", "Privacy Policy")}
      text={text}
    >
      <Button size="lg" className="w-full" onClick={onClose}>
        {t("settings.privacy_policy_close", "Close")}
      </Button>
    </LegalDialog>
  )
}
