import type { ReactNode } from "react"
import { useTranslation } from "@/i18n"

export function Hint({ children }: { children: ReactNode }) {
  return <p className="text-sm text-muted-foreground">{children}</p>
}

export function useOnOff() {
  const { t } = useTranslation()
  return (on: boolean) => (on ? t("common.on", "ON") : t("common.off", "OFF"))
}
