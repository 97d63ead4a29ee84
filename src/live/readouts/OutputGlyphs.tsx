/*
 * Draws a fan and a bulb whose look follows a percentage. Both clamp `pct` first and treat 0 as
 * off: the fan stands still, and the bulb has neither glow nor fill. Above 0 the animations get
 * faster as the value rises, with durations set inline beside the stylesheet's classes.
 */
import { Fan } from "lucide-react"
import { type CSSProperties, useId } from "react"
import { clampPercent } from "./model/clampPercent"
import "./glyphs.css"

interface GlyphProps {
  pct: number | null | undefined
  size?: number
}

const STROKE = 1.75

export function FanGlyph({ pct, size = 40 }: GlyphProps) {
  const level = clampPercent(pct)
  // A turn gets shorter with the level: 50 gives 2.4 - 1 = 1.40s, and 100 gives 0.40s.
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

/**
 * The outline is open at the bottom, and `Bulb` adds a `z` to close it for the fill alone.
 */
const GLASS =
  "M15 14c.2-1 .7-1.7 1.5-2.5 1-.9 1.5-2.2 1.5-3.5A6 6 0 0 0 6 8c0 1 .2 2.2 1.5 3.5.7.7 1.3 1.5 1.5 2.5"

export function BulbGlyph({ pct, size = 40 }: GlyphProps) {
  const percent = clampPercent(pct)
  if (percent === 0) return <Bulb percent={0} size={size} />
  // The brighter glow lies over the dimmer one and only fades: a shadow that grew and shrank would
  // have the whole page drawn again for every frame.
  const radius = Math.round(3 + (percent / 100) * 7)
  // At 50 percent the radius is 6.5 rounded to 7 and the dim one 2.8 rounded to 3; at 100 they are
  // 10 and 4.
  const dim = Math.round(radius * 0.4)
  return (
    <span className="relative block w-fit">
      <Bulb percent={percent} size={size} style={{ filter: shadow(dim) }} />
      <Bulb
        percent={percent}
        size={size}
        className="velkor-bulb-pulse absolute inset-0"
        style={
          {
            filter: shadow(radius),
            animationDuration: `${(3.2 - (percent / 100) * 2).toFixed(2)}s`,
            "--velkor-glow-lo": `${dim}px`,
            "--velkor-glow-hi": `${radius}px`,
          } as CSSProperties
        }
      />
    </span>
  )
}

const shadow = (radius: number) => `drop-shadow(0 0 ${radius}px currentColor)`

interface BulbProps {
  percent: number
  size: number
  className?: string
  style?: CSSProperties
}

function Bulb({ percent, size, className = "", style }: BulbProps) {
  // React's ids may hold characters such as colons, which are stripped for use in `url(#...)`. The
  // two bulbs of one glyph get an id each.
  const clipId = `velkor-bulb-${useId().replace(/\W/g, "")}`
  // The fill rises from y = 15: 50 percent gives a top of 8 and a height of 7, 100 percent a top
  // of 2 and a height of 13.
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
      className={`velkor-bulb-icon ${className}`}
      style={style}
    >
      {percent > 0 && (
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
