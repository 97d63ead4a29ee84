import type { ComponentProps } from "react"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { LegalDialog } from "./LegalDialog"

type LegalTextModalProps = Omit<ComponentProps<typeof LegalDialog>, "children"> & {
  onClose(): void
}

/** A legal text that asks for nothing. */
export function LegalTextModal({ onClose, ...text }: LegalTextModalProps) {
  const { t } = useTranslation()
  return (
    <LegalDialog {...text}>
      <Button size="lg" className="w-full" onClick={onClose}>
        {t("settings.privacy_policy_close", "Close")}
      </Button>
    </LegalDialog>
  )
}
