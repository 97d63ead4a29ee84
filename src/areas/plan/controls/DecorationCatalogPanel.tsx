import { useState } from "react"
import { DECORATION_CATEGORIES, decorationIconPath } from "@/areas/catalogue"
import { cn } from "@/core/ui"
import { tKey, useTranslation } from "@/i18n"

const DECORATION_CATEGORY_THUMBNAILS: Record<string, string> = {
  plants: "plants/sansevieria",
  electromech: "electromech/fan-icon",
  technical: "infrastructure/co2-tank",
  furniture: "furniture/table",
}

interface DecorationCatalogPanelProps {
  onAdd: (catalogItemId: string) => void
}

export function DecorationCatalogPanel({ onAdd }: DecorationCatalogPanelProps) {
  const { t } = useTranslation()
  const [category, setCategory] = useState(DECORATION_CATEGORIES[0])
  return (
    <div data-testid="canvas-panel-ico" className="flex min-h-0 flex-1">
      <nav className="w-20 shrink-0 overflow-y-auto border-r p-1">
        {DECORATION_CATEGORIES.map((one) => (
          <button
            key={one.slug}
            type="button"
            data-testid={`toolbar-category-${one.slug}`}
            aria-pressed={one === category}
            className={cn(
              "group flex min-h-[60px] w-full flex-col items-center justify-center gap-1 rounded-lg px-1 py-2",
              "text-[11px] leading-tight font-medium break-words hover:bg-accent",
              "aria-pressed:bg-accent aria-pressed:text-accent-foreground",
            )}
            onClick={() => setCategory(one)}
          >
            <img
              src={decorationIconPath(DECORATION_CATEGORY_THUMBNAILS[one.slug] ?? one.items[0]!.id)}
              alt=""
              className="size-9 object-contain opacity-50 transition-opacity group-aria-pressed:opacity-100"
            />
            {t(tKey(one.labelKey))}
          </button>
        ))}
      </nav>
      <div className="grid flex-1 auto-rows-min grid-cols-2 gap-1 overflow-y-auto p-2">
        {category?.items.map(({ id, labelKey }) => (
          <button
            key={id}
            type="button"
            data-testid={`toolbar-item-${id}`}
            title={t(tKey(labelKey))}
            className="flex min-h-20 flex-col items-center gap-1 rounded-lg px-0.5 py-2 text-xs transition-transform hover:bg-accent active:scale-90"
            onClick={() => onAdd(id)}
          >
            <img src={decorationIconPath(id)} alt="" className="size-16 object-contain" />
            <span className="w-full text-center leading-tight hyphens-auto break-words">
              {t(tKey(labelKey))}
            </span>
          </button>
        ))}
      </div>
    </div>
  )
}
