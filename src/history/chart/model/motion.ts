import type { TimeWindow } from "@/history/lines"
import type { FamilyScales, Scale } from "@/history/plot"

/** What the chart shows on its way to what it should show. */
export interface Shown {
  window: TimeWindow
  scales: FamilyScales
}

const SETTLED_SHARE = 0.001

/** How much of the remaining way an eased movement covers in a time. */
export function easedShare(elapsedMs: number, easeMs: number): number {
  return easeMs === 0 ? 1 : 1 - Math.exp(-elapsedMs / easeMs)
}

interface Shares {
  window: number
  scales: number
}

export function approach(shown: Shown | null, target: Shown, share: Shares): Shown {
  if (!shown) return target
  const { start, end } = target.window
  const window = {
    start: near(shown.window.start, start, share.window, end - start),
    end: near(shown.window.end, end, share.window, end - start),
  }
  const scales = new Map(
    [...target.scales].map(([family, scale]): [typeof family, Scale] => {
      const from = shown.scales.get(family)
      if (!from) return [family, scale]
      const span = scale.hi - scale.lo
      return [
        family,
        {
          lo: near(from.lo, scale.lo, share.scales, span),
          hi: near(from.hi, scale.hi, share.scales, span),
          ticks: scale.ticks,
        },
      ]
    }),
  )
  return { window, scales }
}

export function hasArrived(shown: Shown, { window, scales }: Shown): boolean {
  return (
    shown.window.start === window.start &&
    shown.window.end === window.end &&
    [...scales].every(([family, { lo, hi }]) => {
      const scale = shown.scales.get(family)
      return scale?.lo === lo && scale.hi === hi
    })
  )
}

function near(from: number, to: number, share: number, span: number): number {
  const next = from + (to - from) * share
  return Math.abs(to - next) < span * SETTLED_SHARE ? to : next
}
