import type { ReactNode } from "react"
import { PageHeader } from "@/core/ui"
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
    <div data-testid="settings-desktop" className="flex h-full flex-col gap-6 px-8 pt-8">
      <PageHeader title={title} description={subtitle} />
      <div className="grid min-h-0 flex-1 grid-cols-[300px_minmax(0,1fr)] gap-8">
        <nav aria-label={title} className="overflow-y-auto pb-8">
          <SettingsSectionList onSelect={onSelect} activeId={activeId} />
        </nav>
        <div
          // Each section starts at its top.
          key={activeId}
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
