import { useTranslation } from "@/i18n"
import { LegalTextModal } from "./LegalTextModal"
import { getPrivacyPolicy } from "./policyTexts"

export function PrivacyPolicyModal({ onClose }: { onClose(): void }) {
  const { t, i18n } = useTranslation()
  const { text } = getPrivacyPolicy((i18n.language ?? "en").slice(0, 2))
  return (
    <LegalTextModal
      data-testid="privacy-policy-modal"
      title={t("settings.privacy_policy_modal_title", "Privacy Policy")}
      text={text}
      onClose={onClose}
    />
  )
}
