import { useEffect, useState } from "react"

interface RollingNumberProps {
  text: string
  motion: boolean
  /** Another key makes the digits start again from 0. */
  rollKey: string
}

/** One text of ten lines: many numbers roll at once, and ten elements for each digit are slow. */
const DIGITS = "0\n1\n2\n3\n4\n5\n6\n7\n8\n9"
const DIGIT_EM = 1.1

export function RollingNumber({ text, motion, rollKey }: RollingNumberProps) {
  let digitsBefore = 0
  return (
    <span data-testid="rolling-number">
      <span className="sr-only">{text}</span>
      <span aria-hidden className="tabular inline-flex" style={{ lineHeight: `${DIGIT_EM}em` }}>
        {Array.from(text).map((character, index) => {
          const key = `${rollKey}:${text.length}:${index}`
          if (!/\d/.test(character)) {
            return (
              <span key={key} className="whitespace-pre">
                {character}
              </span>
            )
          }
          const order = digitsBefore
          digitsBefore += 1
          return <RollingDigit key={key} digit={Number(character)} order={order} motion={motion} />
        })}
      </span>
    </span>
  )
}

function RollingDigit({ digit, order, motion }: { digit: number; order: number; motion: boolean }) {
  const [started, setStarted] = useState(!motion)
  useEffect(() => {
    if (started) return
    // The browser has to paint the column at 0 once, or there is nothing to roll from.
    let frame = requestAnimationFrame(() => {
      frame = requestAnimationFrame(() => setStarted(true))
    })
    return () => cancelAnimationFrame(frame)
  }, [started])
  const shift = Math.round((started || !motion ? digit : 0) * DIGIT_EM * 100) / 100
  return (
    <span className="inline-block overflow-hidden" style={{ height: `${DIGIT_EM}em` }}>
      <span
        className="block whitespace-pre"
        style={{
          lineHeight: `${DIGIT_EM}em`,
          transform: `translateY(-${shift}em)`,
          transition: motion
            ? `transform 900ms cubic-bezier(.16,.84,.24,1) ${(order % 7) * 35}ms`
            : "none",
        }}
      >
        {DIGITS}
      </span>
    </span>
  )
}
