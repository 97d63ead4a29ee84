import type { ReactNode } from "react"
import { type Read, ReadView } from "@/core/reads"
import { CardsInSight } from "./CardsInSight"

interface ItemListProps<Item> {
  read: Read<Item[]>
  idOf: (item: Item) => string
  label: string
  /** Said when there is nothing, and only then. */
  none: string
  noneTestId?: string
  children: (item: Item) => ReactNode
}

export function ItemList<Item>(props: ItemListProps<Item>) {
  const { read, none, noneTestId, ...rest } = props
  const empty = (
    <p
      data-testid={noneTestId}
      className="rounded-2xl border border-dashed bg-card px-6 py-12 text-center text-muted-foreground"
    >
      {none}
    </p>
  )
  return (
    <ReadView read={read} empty={empty}>
      {(items) => <CardsInSight items={items} {...rest} />}
    </ReadView>
  )
}
