import { createStore } from "zustand"

const WRONG_MS = 2 * 60_000

/** By how much the service's clock is ahead of this device's, which its owner may have set wrong. */
export const aheadMs = createStore(() => 0)

/** What the service's clock shows when this device's shows `time`. */
export const onServiceClock = (time: number): number => time + aheadMs.getState()

/** The present on the service's clock: what its times are to be compared with. */
export const serviceNow = (): number => onServiceClock(Date.now())

/** A time in the future comes from before the clock was set back: it is no recent one. */
export const ageOf = (time: number, now: number): number => Math.abs(now - time)

/** An answer may have waited on its way, for hours while the phone slept: it only gives bounds. */
export function hearAnswerDate(date: unknown, askedAt: number): void {
  const time = Date.parse(String(date))
  // Without its zone a time could be that of any.
  if (Number.isNaN(time) || !String(date).endsWith("GMT")) return
  aheadMs.setState((known) => Math.min(Math.max(known, time - Date.now()), time + 1000 - askedAt))
}

/** Asks for what is present by the service's clock: once more if only the answer told the time. */
export async function askForPresent<Answer>(ask: (now: number) => Promise<Answer>) {
  const known = aheadMs.getState()
  const answer = await ask(serviceNow())
  return Math.abs(aheadMs.getState() - known) > WRONG_MS ? ask(serviceNow()) : answer
}
