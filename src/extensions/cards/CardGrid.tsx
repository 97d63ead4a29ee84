/*
 * Lays out extensions as a list of cards, in the order given, and reports a click with the slug of
 * its card.
 */
import type { ReactNode } from "react"
import type { ExtensionRecord } from "@/extensions/catalogue"
import { ExtensionCard } from "./ExtensionCard"

/** As many columns as fit. */
export const CARD_COLUMNS = "grid grid-cols-[repeat(auto-fill,minmax(min(320px,100%),1fr))] gap-4"

type CardGridProps = {
  extensions: readonly ExtensionRecord[]
  onCardClick: (slug: string) => void
}

export function CardGrid({ extensions, onCardClick }: CardGridProps): ReactNode {
  // The slug is the key of the list item, so it must be unique among the extensions passed in.
  return (
    <ul className={CARD_COLUMNS}>
      {extensions.map((ext) => (
        <li key={ext.slug}>
          <ExtensionCard ext={ext} onClick={() => onCardClick(ext.slug)} />
        </li>
      ))}
    </ul>
  )
}
