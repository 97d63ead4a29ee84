export interface Stretch {
  from: number
  to: number
}

export interface CardsWithin {
  first: number
  /** The one after the last. */
  end: number
  /** The height of all cards before the first. */
  above: number
  below: number
}

/** Which cards touch a stretch of the list, where they stand one below the other. */
export function cardsWithin(heights: readonly number[], { from, to }: Stretch): CardsWithin {
  let first = 0
  let above = 0
  while (first < heights.length && above + heights[first]! <= from) above += heights[first++]!
  let end = first
  let bottom = above
  while (end < heights.length && bottom < to) bottom += heights[end++]!
  const below = heights.slice(end).reduce((sum, height) => sum + height, 0)
  return { first, end, above, below }
}
