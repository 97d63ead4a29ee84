import type { ReactNode } from "react"
import { type Read, ReadView } from "@/core/reads"

interface ItemListProps<Item> {
  read: Read<Item[]>
  label: string
  /** Said when there is nothing, and only then. */
  none: string
  noneTestId?: string
  children: (item: Item) => ReactNode
}

export function ItemList<Item>({ read, label, none, noneTestId, children }: ItemListProps<Item>) {
  const empty = (
    <p
      data-testid={noneTestId}
      className="rounded-2xl border border-dashed bg-card/50 px-6 py-12 text-center text-muted-foreground"
    >
      {none}
    </p>
  )
  return (
    <ReadView read={read} empty={empty}>
      {(items) => (
        <ul aria-label={label} data-organizer-list className="grid grid-cols-1 gap-2">
          {items.map(children)}
        </ul>
      )}
    </ReadView>
  )
}
