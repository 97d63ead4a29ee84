/** As long as a short item's clip reaches on the timeline, so that two of them don't cover each other. */
const SHORTEST_MIN = 30
const LAST_COLUMN = 49

export interface PlacedItem {
  start: string
  duration_min?: number | null
  column_index: number
}

export function endOfPlaced({ start, duration_min }: Omit<PlacedItem, "column_index">): number {
  return Date.parse(start) + Math.max(duration_min ?? 0, SHORTEST_MIN) * 60_000
}

/** The first column of the timeline in which nothing else stands at that time. */
export function freeColumn(item: Omit<PlacedItem, "column_index">, others: PlacedItem[]): number {
  const start = Date.parse(item.start)
  const end = endOfPlaced(item)
  const taken = new Set(
    others
      .filter((other) => Date.parse(other.start) < end && endOfPlaced(other) > start)
      .map((other) => other.column_index),
  )
  let column = 0
  while (taken.has(column)) column += 1
  return column > LAST_COLUMN ? 0 : column
}
