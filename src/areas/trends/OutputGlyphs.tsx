/*
 * Draws a fan and a bulb whose motion and fill follow a percentage. Both pass it through
 * `clampPercent` and stay still at 0; above that, a higher level means a faster animation. The
 * durations and glow sizes are set inline, while the class names are left to the stylesheet.
 */
import { Fan } from "lucide-react"
import { type CSSProperties, useId } from "react"
import { clampPercent } from "./model/levels"
import "./glyphs.css"

interface GlyphProps {
  pct: number | null | undefined
  size?: number
}

const STROKE = 1.75

/**
 * One turn gets shorter as the level rises: 50 percent gives 2.4 - 1 = 1.40 s, and 100 percent
 * gives 0.40 s.
 */
export function FanGlyph({ pct, size = 40 }: GlyphProps) {
  const level = clampPercent(pct)
  const turning = level > 0
  return (
    <Fan
      aria-hidden
      size={size}
      strokeWidth={STROKE}
      className={turning ? "velkor-fan-icon velkor-fan-spin" : "velkor-fan-icon"}
      style={
        turning ? { animationDuration: `${(2.4 - (level / 100) * 2).toFixed(2)}s` } : undefined
      }
    />
  )
}

const GLASS =
  "M15 14c.2-1 .7-1.7 1.5-2.5 1-.9 1.5-2.2 1.5-3.5A6 6 0 0 0 6 8c0 1 .2 2.2 1.5 3.5.7.7 1.3 1.5 1.5 2.5"

export function BulbGlyph({ pct, size = 40 }: GlyphProps) {
  // Each bulb needs its own clip id, or several on a page would share one fill height. Punctuation
  // from `useId` is dropped so that the id fits in `url(#...)`.
  const clipId = `velkor-bulb-${useId().replace(/\W/g, "")}`
  const percent = clampPercent(pct)
  const lit = percent > 0
  // The fill rises from y = 14 at 0 percent to y = 2 at 100. At 50 percent it starts at 8 and is 7
  // high, down to y = 15.
  const top = 14 - 12 * (percent / 100)
  return (
    <svg
      aria-hidden
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      stroke="currentColor"
      strokeWidth={STROKE}
      strokeLinecap="round"
      strokeLinejoin="round"
      className={lit ? "velkor-bulb-icon velkor-bulb-pulse" : "velkor-bulb-icon"}
      style={lit ? glow(percent) : undefined}
    >
      {lit && (
        <>
          <clipPath id={clipId}>
            <rect x={0} y={top} width={24} height={15 - top} />
          </clipPath>
          <path
            d={`${GLASS}z`}
            clipPath={`url(#${clipId})`}
            fill="currentColor"
            fillOpacity={0.85}
            stroke="none"
          />
        </>
      )}
      <path d={GLASS} />
      <path d="M9 18h6" />
      <path d="M10 22h4" />
    </svg>
  )
}

/**
 * At 50 percent the radius is 6.5 rounded to 7, the low glow 3 px and the pulse 2.20 s long.
 */
function glow(percent: number): CSSProperties {
  const radius = Math.round(3 + (percent / 100) * 7)
  return {
    filter: `drop-shadow(0 0 ${radius}px currentColor)`,
    animationDuration: `${(3.2 - (percent / 100) * 2).toFixed(2)}s`,
    "--velkor-glow-lo": `${Math.round(radius * 0.4)}px`,
    "--velkor-glow-hi": `${radius}px`,
  } as CSSProperties
}
