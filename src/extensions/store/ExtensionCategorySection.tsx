import { CardGrid, ExtensionCategoryIcon } from "@/extensions/cards"
import type { ExtensionRecord } from "@/extensions/catalogue"
import { useTranslation } from "@/i18n"
import { capitalizeFirst } from "./model/storeLists"

type ExtensionCategorySectionProps = {
  category: string
  extensions: ExtensionRecord[]
  onCardClick: (slug: string) => void
}

export function ExtensionCategorySection(props: ExtensionCategorySectionProps) {
  const { category, extensions, onCardClick } = props
  const { t } = useTranslation()
  return (
    <section data-testid={`category-section-${category}`} className="space-y-4">
      <header className="flex items-center gap-3">
        <ExtensionCategoryIcon category={category} />
        <h2 className="font-semibold">
          {capitalizeFirst(t(`extensions.category_${category}`, category))}
        </h2>
        <hr className="flex-1" />
        <span className="tabular rounded-full bg-secondary px-2 py-0.5 text-xs text-secondary-foreground">
          {extensions.length}
        </span>
      </header>
      <CardGrid extensions={extensions} onCardClick={onCardClick} />
    </section>
  )
}
