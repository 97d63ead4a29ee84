import { useTranslation } from "@/i18n"
import { formatBoardWhen } from "./model/when"

/** The days of an alarm are told by the service's clock, the grower's own by this device's. */
export function useBoardWhen(now = Date.now): (date: string | null, withTime?: boolean) => string {
  const { t, i18n } = useTranslation()
  const texts = {
    today: t("organizer.event_today", "Hoy"),
    tomorrow: t("organizer.event_tomorrow", "Mañana"),
  }
  return (date, withTime) => formatBoardWhen(date, new Date(now()), i18n.language, texts, withTime)
}
