/*
 * Draws the titled frame shared by the receiving section's states, with an explaining text and,
 * optionally, further content below it.
 */
import type { ReactNode } from "react"
import { OptionCard } from "@/core/ui"
import { useTranslation } from "@/i18n"

export function ReceiveCard({ text, children }: { text: string; children?: ReactNode }) {
  const { t } = useTranslation()
  return (
    <OptionCard title={t("settings.sections.lan_receive")}>
      <p className="p-4 text-sm text-muted-foreground">{text}</p>
      {children}
    </OptionCard>
  )
}
