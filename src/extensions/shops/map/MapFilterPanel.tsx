/*
 * Draws a side panel of category buttons that slides over the left edge of the map. It holds no
 * state: the caller says whether it is open and which categories are active, and hears of presses
 * through callbacks. While closed it stays mounted, moved out of sight and inert, so the slide can
 * play both ways and its buttons take no focus.
 */
import { Cigarette, Coffee, Droplet, type LucideIcon, Sprout, Ticket, Users, X } from "lucide-react"
import { Button, cn } from "@/core/ui"
import { type TextKey, useTranslation } from "@/i18n"

/**
 * The ids are what activeCategories contains and onToggleCategory receives, so a new spelling must
 * be carried to wherever they are compared. TextKey lets the compiler check the labels.
 */
const SHOP_CATEGORIES: { id: string; label: TextKey; Icon: LucideIcon }[] = [
  { id: "growshop", label: "shops.cat_grow_shops", Icon: Sprout },
  { id: "cbd", label: "shops.cat_cbd_shops", Icon: Droplet },
  { id: "headshop", label: "shops.cat_head_shops", Icon: Cigarette },
  { id: "club", label: "shops.cat_clubs", Icon: Users },
  { id: "coffeshop", label: "shops.cat_coffeshops", Icon: Coffee },
  { id: "tradeshow", label: "shops.cat_trade_shows", Icon: Ticket },
]

type MapFilterPanelProps = {
  isOpen: boolean
  /**
   * Only read here; a change has to arrive as a new set through a render.
   */
  activeCategories: ReadonlySet<string>
  /**
   * Called for switching on and off alike; the caller works out which it is.
   */
  onToggleCategory: (id: string) => void
  onClose: () => void
}

export function MapFilterPanel(props: MapFilterPanelProps) {
  const { isOpen, activeCategories, onToggleCategory, onClose } = props
  const { t } = useTranslation()
  return (
    <section
      data-testid="map-side-panel"
      aria-label={t("shops.filters")}
      inert={!isOpen}
      className={cn(
        "absolute inset-y-0 left-0 w-[220px] overflow-y-auto border-r bg-card p-3 shadow-lg",
        "transition-[translate,opacity] duration-200",
        !isOpen && "pointer-events-none -translate-x-full opacity-0",
      )}
    >
      <header className="flex items-center justify-between">
        <h2 className="text-sm font-semibold">{t("shops.filters")}</h2>
        <Button
          variant="ghost"
          size="icon"
          data-testid="map-side-panel-close"
          aria-label={t("common.close")}
          onClick={onClose}
        >
          <X aria-hidden="true" />
        </Button>
      </header>
      {SHOP_CATEGORIES.map(({ id, label, Icon }) => (
        <button
          key={id}
          type="button"
          data-testid={`filter-cat-${id}`}
          aria-pressed={activeCategories.has(id)}
          onClick={() => onToggleCategory(id)}
          className={cn(
            "flex min-h-11 w-full items-center gap-3 rounded-md px-2 text-left text-sm",
            activeCategories.has(id) ? "bg-emerald-500/15 text-leaf" : "hover:bg-muted",
          )}
        >
          <Icon aria-hidden="true" className="size-5" />
          {t(label)}
        </button>
      ))}
    </section>
  )
}
