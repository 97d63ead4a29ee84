/*
 * Lists the user's equipment under a header that folds it away. Both the items and the folded
 * state come from the store, so the choice outlasts a switch to another view. Each row combines
 * the shared gear frame with a status badge, the amount and place, and a link to the shop it came
 * from.
 */
import { ChevronDown } from "lucide-react"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { EquipmentItem } from "../model/gear"
import { useShopsGearStore } from "../shopsStore"
import { CategoryIcon, GearRow, ShopLink } from "./GearRow"
import { AddGlyph } from "./ViewHeader"

/**
 * Keyed by the status type, so a new status must be given a look before this compiles. It also
 * needs a text, as the row builds its translation key from the status.
 */
const STATUS_LOOKS: Record<EquipmentItem["status"], string> = {
  active: "bg-accent text-accent-foreground",
  maintenance: "bg-warn/15 text-warn",
  retired: "bg-muted text-muted-foreground",
}

/**
 * The header stays when the list is folded, and with it the number of items. The list itself is
 * removed rather than hidden, so its rows cannot be reached by keyboard or screen reader
 * meanwhile.
 */
export function GearView() {
  const { t } = useTranslation()
  const { equipment, equipmentCollapsed, toggleEquipmentCollapsed } = useShopsGearStore()
  return (
    <div data-testid="gear-view">
      <section data-testid="equipment-section" className="space-y-3">
        <h2>
          <button
            type="button"
            data-testid="equipment-header"
            aria-expanded={!equipmentCollapsed}
            onClick={toggleEquipmentCollapsed}
            className="flex min-h-11 w-full items-center gap-2 text-left font-semibold"
          >
            <ChevronDown
              aria-hidden="true"
              className={cn("size-4 transition-transform", equipmentCollapsed && "-rotate-90")}
            />
            {t("shops.view_gear")}
            <span className="tabular text-sm font-normal text-muted-foreground">
              {equipment.length}
            </span>
            <AddGlyph testId="equipment-add" />
          </button>
        </h2>
        {!equipmentCollapsed && (
          <ul data-testid="equipment-list" className="space-y-2">
            {equipment.map((item) => (
              <EquipmentRow key={item.id} item={item} />
            ))}
          </ul>
        )}
      </section>
    </div>
  )
}

/**
 * An item bought without a known shop shows no link. Items coming from the shopping list start
 * without a location, so the empty part is filtered out before joining: the sample light reads "×2
 * · Flower tent", a newly bought single item just "×1", with no dangling dot.
 */
function EquipmentRow({ item }: { item: EquipmentItem }) {
  const { t } = useTranslation()
  return (
    <GearRow testId={`equip-${item.id}`} lead={<CategoryIcon category={item.category} />}>
      <p className="flex flex-wrap items-center gap-2">
        <span className="font-medium">{item.name}</span>
        <span className={cn("rounded-full px-2 py-0.5 text-xs", STATUS_LOOKS[item.status])}>
          {t(`shops.status_${item.status}`)}
        </span>
      </p>
      <p className="text-muted-foreground">
        {[`×${item.quantity}`, item.location].filter(Boolean).join(" · ")}
      </p>
      <ShopLink shopId={item.purchased_from_shop_id} testId={`equip-shop-${item.id}`} />
    </GearRow>
  )
}
