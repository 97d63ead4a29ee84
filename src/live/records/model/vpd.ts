function isWithin(value: number | null, min: number, max: number): value is number {
  return value !== null && value >= min && value <= max
}

/** Vapour-pressure deficit by the Tetens form. */
export function computeVpdKpa(temperature: number | null, humidity: number | null): number | null {
  if (!isWithin(temperature, 0, 50) || !isWithin(humidity, 0, 100)) return null
  const saturation = 0.6108 * Math.exp((17.27 * temperature) / (temperature + 237.3))
  return Math.max(0, saturation * (1 - humidity / 100))
}
