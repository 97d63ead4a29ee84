import { CalendarCheck } from "lucide-react"
import { Card, EmptyState } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { useOrganizerStatusStore } from "@/organizer/links"
import type { TrailingPage } from "./pager/DeviceCardPager"

const ORGANIZER_PAGE_DWELL_MS = 10_000

/** None while the organizer is not open: a page that never has anything would only be in the way. */
export function useOrganizerPage(): TrailingPage | undefined {
  const { t } = useTranslation()
  const isOpen = useOrganizerStatusStore(({ status }) => status.kind === "open")
  if (!isOpen) return undefined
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
