import { CalendarCheck } from "lucide-react"
import { Card, EmptyState } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { useOrganizerStarted } from "@/organizer/links"
import type { TrailingPage } from "./pager/DeviceCardPager"

const ORGANIZER_PAGE_DWELL_MS = 10_000

/** None before the organizer is in use: a page that never has anything would only be in the way. */
export function useOrganizerPage(): TrailingPage | undefined {
  const { t } = useTranslation()
  if (!useOrganizerStarted()) return undefined
  return {
    label: t("nav.organizer"),
    dwellMs: ORGANIZER_PAGE_DWELL_MS,
    content: <OverviewOrganizerPage />,
  }
}

function OverviewOrganizerPage() {
  const { t } = useTranslation()
  return (
    <Card data-testid="ov2-organizer-page" className="flex h-full items-center justify-center">
      <EmptyState icon={<CalendarCheck aria-hidden />} title={t("overview.v2.organizer_empty")} />
    </Card>
  )
}
