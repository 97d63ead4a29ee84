import { memo, type ReactNode } from "react"
import { TabsList, TabsTrigger } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { OrganizerTabIcon } from "./OrganizerTabIcon"
import { ORGANIZER_TABS } from "./tabs"

/** `end` stands at the end of the row. */
export const OrganizerTabSwitcher = memo(({ end }: { end: ReactNode }) => {
  const { t } = useTranslation()
  return (
    <div data-testid="organizer-tab-switcher" className="flex items-center justify-between gap-3">
      <TabsList aria-label={t("organizer.tabs.aria")} className="bg-transparent p-0">
        {ORGANIZER_TABS.map((tab) => {
          const label = t(`organizer.tabs.${tab}`)
          return (
            <TabsTrigger
              key={tab}
              value={tab}
              aria-label={label}
              title={label}
              data-testid={`organizer-tab-${tab}`}
              className="size-11 flex-none px-0 [&_svg]:size-6 data-[state=active]:bg-accent data-[state=active]:text-accent-foreground dark:data-[state=active]:bg-accent"
            >
              <OrganizerTabIcon tab={tab} />
            </TabsTrigger>
          )
        })}
      </TabsList>
      {end}
    </div>
  )
})
