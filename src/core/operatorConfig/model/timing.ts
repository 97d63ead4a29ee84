const HOUR_MS = 3_600_000

export function isInterstitialDue(switches: number, everyN: number): boolean {
  return switches > 0 && everyN > 0 && switches % everyN === 0
}

export interface MarketingSlot {
  enabled?: boolean
  frequency_hours?: number
  title?: string
  body?: string
  cta_text?: string
}

export function isModalDue(slot: MarketingSlot | undefined, lastShown: number, now: number) {
  if (!slot?.enabled || typeof slot.frequency_hours !== "number") return false
  const isWithinInterval = now - lastShown < slot.frequency_hours * HOUR_MS
  return !(Number.isFinite(lastShown) && isWithinInterval)
}
