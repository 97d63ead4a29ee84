const WRONG_MS = 2 * 60_000

/** By how much the service's clock is ahead of this device's, which its owner may have set wrong. */
let aheadMs = 0
/** What the service's clock showed at least when this page was opened. */
let leastAtOpening = Number.NEGATIVE_INFINITY

export function serviceNow(): number {
  return Math.floor(Math.max(Date.now() + aheadMs, leastAtOpening + performance.now()))
}

/** An answer may have waited on its way, for hours while the phone slept: it only gives bounds. */
export function hearAnswerDate(date: unknown, askedAt: number): void {
  const time = Date.parse(String(date))
  if (Number.isNaN(time)) return
  aheadMs = Math.min(Math.max(aheadMs, time - Date.now()), time + 1000 - askedAt)
}

/** A ping may come late, but never early. Without a zone its time could be that of any. */
export function hearPingTime(text: unknown): void {
  if (typeof text !== "string" || !/T.*(Z|[+-]\d\d:\d\d)$/.test(text)) return
  const time = Date.parse(text)
  if (!Number.isNaN(time)) leastAtOpening = Math.max(leastAtOpening, time - performance.now())
}

/** Asks for what is present by the service's clock: once more if only the answer told the time. */
export async function askForPresent<Answer>(ask: (now: number) => Promise<Answer>) {
  const known = aheadMs
  const answer = await ask(serviceNow())
  return Math.abs(aheadMs - known) > WRONG_MS ? ask(serviceNow()) : answer
}
