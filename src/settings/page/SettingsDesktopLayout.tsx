import type { ReactNode } from "react"
import { keyboardScroll, PageHeader } from "@/core/ui"
import { SettingsSectionList } from "./SettingsSectionList"
import type { SettingsSectionId } from "./sections"

interface SettingsDesktopLayoutProps {
  title: string
  subtitle: string
  activeId: SettingsSectionId
  onSelect(id: SettingsSectionId): void
  children: ReactNode
}

export function SettingsDesktopLayout(props: SettingsDesktopLayoutProps) {
  const { title, subtitle, activeId, onSelect, children } = props
  return (
    <div
      data-testid="settings-desktop"
      className="flex h-full flex-col gap-6 px-4 pt-6 lg:px-8 lg:pt-8"
    >
      <PageHeader title={title} description={subtitle} />
      <div className="grid min-h-0 flex-1 grid-cols-[clamp(13rem,30%,18.75rem)_minmax(0,1fr)] gap-4 lg:gap-8">
        <nav aria-label={title} className="overflow-y-auto pb-8">
          <SettingsSectionList onSelect={onSelect} activeId={activeId} />
        </nav>
        <div
          // Each section starts at its top.
          key={activeId}
          ref={keyboardScroll}
          data-testid="settings-desktop-content"
          data-section={activeId}
          className="overflow-y-auto pb-8"
        >
          <div className="flex max-w-2xl flex-col gap-6">{children}</div>
        </div>
      </div>
    </div>
  )
}
