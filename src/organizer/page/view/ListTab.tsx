import type { ReactNode } from "react"
import type { Read } from "@/core/reads"
import { AddButton, InfoSheet, keyboardScroll } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { organizerInfoContent } from "@/organizer/items/info"

interface ListTabProps {
  kind: "task" | "event" | "note"
  read: Read<unknown[]>
  onAdd: () => void
  filters?: ReactNode
  children: ReactNode
}

/** A list under its add button, its filters and the number of what it holds. */
export function ListTab({ kind, read, onAdd, filters, children }: ListTabProps) {
  const { t } = useTranslation()
  const view = `${kind}s` as const
  return (
    <div className="mx-auto flex h-full w-full max-w-3xl flex-col gap-3">
      <header className="flex flex-wrap items-center gap-3">
        <AddButton
          testId={`add-${kind}-btn`}
          ariaLabel={t(`organizer.add_${kind}`)}
          onClick={onAdd}
        />
        {filters}
        <div className="flex grow basis-40 items-center gap-3">
          <p data-testid={`${view}-count`} className="flex-1 text-sm text-muted-foreground">
            {read.kind === "none" && t(`organizer.no_${view}`)}
            {read.kind === "known" && t(`organizer.count_${view}`, { count: read.data.length })}
          </p>
          <InfoSheet
            title={t(`organizer.tabs.${view}`)}
            subtitle={t("organizer.info.subtitle")}
            ariaLabel={t("organizer.info.aria")}
            testId={`organizer-info-${view}`}
            sections={organizerInfoContent(view)}
          />
        </div>
      </header>
      <div
        ref={keyboardScroll}
        data-testid={`${view}-tab`}
        className="-mx-1 min-h-0 flex-1 overflow-y-auto overscroll-contain px-1 pb-20"
      >
        {children}
      </div>
    </div>
  )
}
