/*
 * Supplies the shared parts of a gear entry: the row's frame, the icon of its category and the
 * link to the shop it names. The frame takes its content from the caller, while the link opens the
 * profile through the store.
 */
import { Cpu, Fan, Gauge, Lightbulb, type LucideIcon, Wrench } from "lucide-react"
import type { ReactNode } from "react"
import { shopNamed } from "../model/builtinShops"
import { useShopsGearStore } from "../shopsStore"

/**
 * Tools have no entry and get the wrench, as does any category unknown here.
 */
const ICONS = new Map<string, LucideIcon>([
  ["controller", Cpu],
  ["light", Lightbulb],
  ["sensor", Gauge],
  ["ventilation", Fan],
])

type GearRowProps = { testId: string; lead: ReactNode; children: ReactNode; actions?: ReactNode }

/**
 * Renders an `li`, so it has to sit in a list. The actions wrap below the text when space is
 * short, and their container is left out when there are none.
 */
export function GearRow({ testId, lead, children, actions }: GearRowProps) {
  return (
    <li
      data-testid={testId}
      className="flex flex-wrap items-center gap-x-3 gap-y-2 rounded-2xl border bg-card p-3"
    >
      {lead}
      <div className="min-w-40 flex-1 text-sm">{children}</div>
      {actions && (
        <div className="flex flex-1 items-center justify-end gap-2 sm:flex-none">{actions}</div>
      )}
    </li>
  )
}

export function CategoryIcon({ category }: { category: string }) {
  const Icon = ICONS.get(category) ?? Wrench
  return (
    <span className="flex size-10 shrink-0 items-center justify-center rounded-md bg-emerald-500/15 text-leaf">
      <Icon aria-hidden="true" className="size-5" />
    </span>
  )
}

/** Nothing when the id names no shop of the catalogue. */
export function ShopLink({ shopId, testId }: { shopId: string; testId: string }) {
  // Selecting the action alone spares the link a render when other parts of the store change.
  const openProfile = useShopsGearStore((store) => store.openProfile)
  const shop = shopNamed(shopId)
  if (!shop) return null
  return (
    <button
      type="button"
      data-testid={testId}
      onClick={() => openProfile(shop.id)}
      className="touch-target text-primary underline underline-offset-4"
    >
      {shop.name}
    </button>
  )
}
