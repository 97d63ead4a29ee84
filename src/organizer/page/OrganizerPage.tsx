import { useTranslation } from "@/i18n"
import { OrganizerOpenGate } from "@/organizer/gate"
import { openRealOrganizer } from "@/organizer/runtime"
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
