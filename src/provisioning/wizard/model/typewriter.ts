export interface Typing {
  shown: number
  startedAt: number | null
  addedAt: number | null
}

export const UNTYPED: Typing = { shown: 0, startedAt: null, addedAt: null }

interface Pace {
  length: number
  speedMs: number
  delayMs: number
}

/** One animation frame: the first adds one character, later ones as many as the time is worth. */
export function advanceTypewriter(typing: Typing, now: number, pace: Pace): Typing {
  const startedAt = typing.startedAt ?? now
  const waiting = { ...typing, startedAt }
  if (now - startedAt < pace.delayMs || typing.shown >= pace.length) return waiting
  if (typing.addedAt === null) return { shown: 1, startedAt, addedAt: now }
  const earned = Math.floor((now - typing.addedAt) / pace.speedMs)
  if (earned < 1) return waiting
  return { shown: Math.min(typing.shown + earned, pace.length), startedAt, addedAt: now }
}
