/**
 * Gives colours as CSS variables, so the stylesheet decides their values.
 */
export const ACCENTS = {
  co2: "var(--metric-co2)",
  fan: "var(--leaf)",
  light: "var(--warn)",
} as const
