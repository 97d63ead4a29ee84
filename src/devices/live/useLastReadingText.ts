import { useTranslation } from "@/i18n"
import { formatAge } from "./model/age"
import { useFreshnessClock } from "./useFreshnessClock"

/** How long ago something was read, in words that keep up with the time. */
export function useLastReadingText(readAt: number): string {
  const { t } = useTranslation()
  const now = useFreshnessClock()
  const { key, n } = formatAge(Math.max(0, now - readAt))
  return t("overview.v2.last_reading", { ago: t(`overview.v2.${key}`, { n }) })
}
