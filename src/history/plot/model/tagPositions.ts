const SPACING = 18

/** Moves tags apart that would cover each other, and keeps them between top and bottom. */
export function spreadTagPositions(
  wanted: readonly number[],
  top: number,
  bottom: number,
): number[] {
  const placed = wanted
    .map((y, index) => ({ y: Math.min(bottom, Math.max(top, y)), index }))
    .sort((one, other) => one.y - other.y)
  placed.forEach((tag, rank) => {
    const above = placed[rank - 1]
    if (above) tag.y = Math.max(tag.y, above.y + SPACING)
  })
  let limit = bottom
  for (const tag of placed.toReversed()) {
    tag.y = Math.min(tag.y, limit)
    limit = tag.y - SPACING
  }
  const positions: number[] = []
  for (const { y, index } of placed) positions[index] = y
  return positions
}
