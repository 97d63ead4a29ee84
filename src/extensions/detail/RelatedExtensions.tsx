import { CardGrid } from "@/extensions/cards"
import type { ExtensionRecord } from "@/extensions/catalogue"
import { useTranslation } from "@/i18n"

const SHOWN = 3

type RelatedExtensionsProps = {
  currentSlug: string
  category: string
  extensions: readonly ExtensionRecord[]
  onCardClick: (slug: string) => void
}

export function RelatedExtensions(props: RelatedExtensionsProps) {
  const { currentSlug, category, extensions, onCardClick } = props
  const { t } = useTranslation()
  const related = extensions
    .filter((one) => one.category === category && one.slug !== currentSlug)
    .slice(0, SHOWN)
  if (related.length === 0) return null
  return (
    <section className="space-y-4">
      <h2 className="font-semibold">{t("extensions.related")}</h2>
      <CardGrid extensions={related} onCardClick={onCardClick} />
    </section>
  )
}
