import { CalendarDays } from "lucide-react"
import { UnavailablePage } from "@/core/ui"
import { useTranslation } from "@/i18n"

export function OrganizerPage() {
  const { t } = useTranslation()
  return <UnavailablePage title={t("nav.organizer")} icon={CalendarDays} />
}
