/*
 * Draws one step of the CO₂ cycle as an inline SVG put together from shared parts such as a cloud
 * and a fan. The visible shapes take `currentColor`, so `lit` recolours the whole glyph through
 * one class on the root. The words in the cloud and the octagon are holes cut by a mask, through
 * which the background shows.
 */
import { type ReactNode, useId } from "react"
import { cn } from "@/core/ui"

interface Co2SemaphoreGlyphProps {
  step: 1 | 2 | 3 | 4 | 5
  lit: boolean
  label: string
}

/**
 * Widths in viewBox units, for a common height of 38. They are also the flex bases, and since
 * shrinking is weighted by basis, the glyphs in a row keep one scale: at half size, 86 and 38
 * become 43 and 19.
 */
const WIDTHS = { 1: 86, 2: 86, 3: 78, 4: 38, 5: 86 }

const CLOUD = "M12 33a9.5 9.5 0 0 1-1.6-18.9A12.5 12.5 0 0 1 34 11.2 11 11 0 0 1 35.5 33z"
const BLADE = "M19 17c-5-3-6-11 0-14 5 2 5.5 9 2.6 13z"
const OCTAGON = "M56 3h18l9 9v14l-9 9H56l-9-9V12z"

export function Co2SemaphoreGlyph({ step, lit, label }: Co2SemaphoreGlyphProps) {
  // React's ids can hold characters such as colons; without them the id can stand unescaped in the
  // mask's `url(#…)`.
  const id = useId().replace(/\W/g, "")
  // Three copies of one blade, turned about the centre (19, 19) of a square 38 wide. `x` shifts
  // the whole fan: at 48 it ends at 86, the full width of step 2.
  const fan = (x: number) => (
    <g transform={`translate(${x})`}>
      {[0, 120, 240].map((angle) => (
        <path key={angle} d={BLADE} transform={`rotate(${angle} 19 19)`} />
      ))}
      <circle cx="19" cy="19" r="3.5" fill="none" stroke="currentColor" strokeWidth="2.5" />
    </g>
  )
  const cloud = <Cutout id={`${id}-cloud`} d={CLOUD} text="CO₂" x={23} y={28} size={13} />
  const parts: Record<typeof step, ReactNode> = {
    1: (
      <>
        {cloud}
        <g fill="none" stroke="currentColor" strokeWidth="3" strokeLinecap="round">
          <path d="M53 12h18a5 5 0 1 0-5-5" />
          <path d="M53 20h25" />
          <path d="M53 28h14a4 4 0 1 1-4 4" />
        </g>
      </>
    ),
    2: (
      <>
        {cloud}
        {fan(48)}
      </>
    ),
    3: (
      <>
        {cloud}
        <g transform="translate(51 32) scale(1 1.28)">
          <text fontSize="17" fontWeight="800" fill="none" stroke="currentColor" strokeWidth="1.4">
            OK
          </text>
        </g>
      </>
    ),
    4: fan(0),
    5: (
      <>
        {fan(0)}
        <Cutout id={`${id}-stop`} d={OCTAGON} text="STOP" x={65} y={23} size={11.5} />
      </>
    ),
  }
  return (
    <svg
      role="img"
      aria-label={label}
      data-step={step}
      viewBox={`0 0 ${WIDTHS[step]} 38`}
      fill="currentColor"
      className={cn(
        "h-auto min-w-0 transition-colors duration-300",
        lit ? "text-leaf" : "text-muted-foreground/45",
      )}
      style={{ flex: `0 1 ${WIDTHS[step]}px` }}
    >
      {parts[step]}
    </svg>
  )
}

interface CutoutProps {
  /** Unique on the page: a mask is found by its id, whichever glyph holds it. */
  id: string
  d: string
  text: string
  x: number
  y: number
  size: number
}

/**
 * In a mask white keeps and black hides, so the text is punched out of the path.
 */
function Cutout({ id, d, text, x, y, size }: CutoutProps) {
  return (
    <>
      <mask id={id}>
        <path d={d} fill="white" />
        <text x={x} y={y} fontSize={size} fontWeight="800" textAnchor="middle" fill="black">
          {text}
        </text>
      </mask>
      <path d={d} mask={`url(#${id})`} />
    </>
  )
}
