import { lazyPart } from "@/core/lazy"
import { useTranslation } from "@/i18n"
import { useOrganizerStarted } from "@/organizer/data/runtime"
import type { TrailingPage } from "../pager/DeviceCardPager"

const ORGANIZER_PAGE_DWELL_MS = 10_000

const OverviewOrganizerTimeline = lazyPart(() =>
  import("./OverviewOrganizerTimeline").then((m) => m.OverviewOrganizerTimeline),
)

/** None before the organizer is in use: a page that never has anything would only be in the way. */
export function useOrganizerPage(isCurrent: boolean): TrailingPage | undefined {
  const { t } = useTranslation()
  if (!useOrganizerStarted()) return undefined
  return {
    label: t("nav.organizer"),
    dwellMs: ORGANIZER_PAGE_DWELL_MS,
    content: <OverviewOrganizerTimeline isCurrent={isCurrent} />,
  }
}
