/*
 * Draws the small sign that shows a figure's mood, picked by the emote's id from a table of
 * drawing functions. drawEmote sets the colour, line and fade once for whichever sign follows, so
 * the entries give just outlines around a middle point, in fractions of a size r.
 */
import { at, disc, line, oval, type Pen } from "@/scenes/pen"
import type { EmoteId, ParadeEntity } from "../model/entity"

type DrawEmote = (pen: Pen, x: number, y: number, size: number) => void

const glyph =
  (text: string): DrawEmote =>
  (pen, x, y, r) => {
    pen.font = `bold ${2 * r}px sans-serif`
    pen.textAlign = "center"
    // The y given is the baseline, so it sits below the middle: at r = 7 the text is 14px and its
    // baseline 4.9 lower.
    pen.fillText(text, x, y + 0.7 * r)
  }

export function drawHeart(pen: Pen, x: number, y: number, r: number): void {
  const [top, bottom] = [y - 0.3 * r, y + 0.8 * r]
  pen.beginPath()
  pen.moveTo(x, top)
  pen.bezierCurveTo(x - 0.3 * r, y - r, x - 1.3 * r, y - 0.5 * r, x, bottom)
  pen.bezierCurveTo(x + 1.3 * r, y - 0.5 * r, x + 0.3 * r, y - r, x, top)
  pen.fill()
}

const PARADE_EMOTES: Record<EmoteId, DrawEmote> = {
  heart: drawHeart,
  note(pen, x, y, r) {
    at(pen, x - 0.3 * r, y + 0.5 * r, -0.3, () => oval(pen, 0, 0, 0.4 * r, 0.3 * r))
    line(pen, x + 0.1 * r, y + 0.5 * r, x + 0.1 * r, y - 0.7 * r)
    line(pen, x + 0.1 * r, y - 0.7 * r, x + 0.5 * r, y - 0.3 * r)
  },
  sweat(pen, x, y, r) {
    pen.beginPath()
    pen.moveTo(x, y - r)
    pen.bezierCurveTo(x + 0.1 * r, y - 0.4 * r, x + 0.55 * r, y + 0.6 * r, x, y + 0.6 * r)
    pen.bezierCurveTo(x - 0.55 * r, y + 0.6 * r, x - 0.1 * r, y - 0.4 * r, x, y - r)
    pen.fill()
  },
  idea(pen, x, y, r) {
    disc(pen, x, y, 0.6 * r)
    // Angles count from straight up, and the rays run from r to 1.3 r, clear of the disc at 0.6 r.
    for (const angle of [-0.6, 0, 0.6]) {
      const [dx, dy] = [Math.sin(angle) * r, -Math.cos(angle) * r]
      line(pen, x + dx, y + dy, x + 1.3 * dx, y + 1.3 * dy)
    }
  },
  question: glyph("?"),
  exclaim: glyph("!"),
  sleep: glyph("Z"),
}

export function drawEmote(pen: Pen, entity: ParadeEntity, groundY: number): void {
  const { emote, x, y, scale, layer, colors } = entity
  if (!emote) return
  // A figure in the sky has its sign below it; one on the ground has it overhead, higher for a
  // larger scale.
  const height = layer === "sky" ? y + 26 : groundY - 46 * scale
  pen.save()
  pen.fillStyle = colors.primary
  pen.strokeStyle = colors.primary
  pen.lineWidth = 1.5 * scale
  pen.lineCap = "round"
  // Full strength until the last 0.5 of ttl, then fading: a ttl of 0.25 gives 0.5.
  pen.globalAlpha = Math.min(1, emote.ttl / 0.5)
  PARADE_EMOTES[emote.id](pen, x + 6 * scale, height, 7 * scale)
  pen.restore()
}
