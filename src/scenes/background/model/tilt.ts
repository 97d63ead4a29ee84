const clamp = (value: number) => Math.min(1, Math.max(-1, value))

/** A phone held upright at 45 degrees leaves the picture where it is. */
export const tiltToOffset = (gamma: number | null, beta: number | null) => ({
  x: clamp((gamma ?? 0) / 45),
  y: clamp(((beta ?? 0) - 45) / 45),
})
