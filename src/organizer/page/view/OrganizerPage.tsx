import { useTranslation } from "@/i18n"
import { openRealOrganizer } from "@/organizer/data/runtime"
import { OrganizerOpenGate } from "@/organizer/page/gate"
import { OrganizerPageView } from "./OrganizerPageView"

export function OrganizerPage() {
  const { t } = useTranslation()
  return (
    <>
      <h1 className="sr-only">{t("nav.organizer")}</h1>
      <OrganizerOpenGate onRetry={openRealOrganizer}>
        <OrganizerPageView />
      </OrganizerOpenGate>
    </>
  )
}
