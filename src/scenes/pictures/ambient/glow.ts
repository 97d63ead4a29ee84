import type { Pen } from "@/scenes/pen"

/** What is drawn inside shines into its surroundings. */
export function withGlow(pen: Pen, color: string, blur: number, draw: () => void): void {
  pen.shadowColor = color
  pen.shadowBlur = blur
  draw()
  pen.shadowBlur = 0
}
