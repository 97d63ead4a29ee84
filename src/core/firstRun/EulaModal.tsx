import { useState } from "react"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { getEulaText } from "./eulaTexts"
import { LegalDialog } from "./LegalDialog"
import { LegalTextLink } from "./LegalTextLink"
import { PrivacyPolicyModal } from "./lazyPrivacyPolicy"
import { EULA_VERSION, useFirstRunStore } from "./store"

export function EulaModal() {
  const { t, i18n } = useTranslation()
  const acceptEula = useFirstRunStore((record) => record.acceptEula)
  const [read, setRead] = useState(false)
  const eula = getEulaText((i18n.language ?? "en").slice(0, 2))

  return (
    <LegalDialog title={eula.title} text={eula.text}>
      <LegalTextLink
        label={t("settings.privacy_policy", "Privacy Policy")}
        Text={PrivacyPolicyModal}
      />
      <label className="flex min-h-11 cursor-pointer items-center gap-3 text-sm">
        <input
          type="checkbox"
          checked={read}
          onChange={(event) => setRead(event.target.checked)}
          className="size-5 shrink-0 accent-primary"
        />
        {eula.checkboxLabel}
      </label>
      <Button size="lg" disabled={!read} onClick={() => acceptEula(EULA_VERSION)}>
        {eula.button}
      </Button>
    </LegalDialog>
  )
}
