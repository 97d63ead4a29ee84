import { ArrowLeft } from "lucide-react"
import { type ReactNode, useState } from "react"
import { useSearchParams } from "react-router"
import { askUnsaved, useScreenLayout } from "@/core/navigation"
import { getPlatformKind, useBackButton } from "@/core/platform"
import { Button, keyboardScroll, PageHeader, useHeadingFocus } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { SettingsDesktopLayout } from "./SettingsDesktopLayout"
import { SettingsSectionList } from "./SettingsSectionList"
import { SETTINGS_SECTION_COMPONENTS } from "./sectionComponents"
import { getVisibleSettingsSections } from "./sections"

export function SettingsPage() {
  const { t } = useTranslation()
  const [query] = useSearchParams()
  const sections = getVisibleSettingsSections(getPlatformKind())
  const [selected, setSelected] = useState(
    () => sections.find(({ id }) => id === query.get("section"))?.id,
  )
  const [leftFrom, setLeftFrom] = useState<typeof selected>()
  const isWide = useScreenLayout() === "desktop"
  const title = t("settings.title", "Settings")
  const subtitle = t("settings.subtitle", "Manage your account and preferences")

  const active = sections.find(({ id }) => id === selected) ?? (isWide ? sections[0] : undefined)
  if (!active) {
    return (
      <div data-testid="settings-list" className="mx-auto flex max-w-2xl flex-col gap-6 p-4 md:p-8">
        <PageHeader title={title} description={subtitle} />
        <SettingsSectionList onSelect={setSelected} leftFrom={leftFrom} />
      </div>
    )
  }

  const Section = SETTINGS_SECTION_COMPONENTS[active.id]
  const content = <Section />
  return isWide ? (
    <SettingsDesktopLayout
      title={title}
      subtitle={subtitle}
      activeId={active.id}
      onSelect={(id) => askUnsaved(() => setSelected(id))}
    >
      {content}
    </SettingsDesktopLayout>
  ) : (
    <SectionView
      title={t(active.labelKey)}
      onBack={() =>
        askUnsaved(() => {
          setLeftFrom(active.id)
          setSelected(undefined)
        })
      }
    >
      {content}
    </SectionView>
  )
}

interface SectionViewProps {
  title: string
  onBack(): void
  children: ReactNode
}

function SectionView({ title, onBack, children }: SectionViewProps) {
  const { t } = useTranslation()
  const heading = useHeadingFocus()
  useBackButton(true, onBack)

  return (
    <div data-testid="settings-detail" className="flex h-full flex-col">
      <header className="mx-auto flex w-full max-w-2xl items-center gap-3 px-card py-3 md:px-8">
        <Button
          variant="outline"
          size="icon"
          className="size-11 rounded-full"
          data-testid="settings-back"
          aria-label={t("common.back", "Volver")}
          onClick={onBack}
        >
          <ArrowLeft aria-hidden />
        </Button>
        <h1 {...heading} className="text-title font-semibold outline-none">
          {title}
        </h1>
      </header>
      <div ref={keyboardScroll} className="min-h-0 flex-1 overflow-y-auto">
        <div className="mx-auto flex max-w-2xl flex-col gap-6 px-card pt-2 pb-8 md:px-8">
          {children}
        </div>
      </div>
    </div>
  )
}
