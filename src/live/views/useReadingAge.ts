import { useTranslation } from "@/i18n"
import { formatAge } from "./model/age"
import { readPresence, SENSORS_FRESH_MS } from "./model/views"
import { useFreshnessClock } from "./useFreshnessClock"

/** How long ago something was read, in words that keep up with the time. */
export function useReadingAge(readAt: number): { text: string; isFresh: boolean } {
  const { t } = useTranslation()
  const now = useFreshnessClock()
  const { key, n } = formatAge(Math.max(0, now - readAt))
  return {
    text: t("overview.v2.last_reading", { ago: t(`overview.v2.${key}`, { n }) }),
    isFresh: readPresence(readAt, now, SENSORS_FRESH_MS).detected,
  }
}
