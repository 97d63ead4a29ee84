import { useTranslation } from "@/i18n"
import { formatBoardWhen } from "./model/when"

export function useBoardWhen(): (date: string | null, withTime?: boolean) => string {
  const { t, i18n } = useTranslation()
  const texts = {
    today: t("organizer.event_today", "Hoy"),
    tomorrow: t("organizer.event_tomorrow", "Mañana"),
  }
  return (date, withTime) => formatBoardWhen(date, new Date(), i18n.language, texts, withTime)
}
