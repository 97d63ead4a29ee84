import type { ExitTimer } from "@/controller/fields"
import { plainNumber } from "@/i18n"

const DAY = 86_400
const twoDigits = (value: number | undefined) => String(value ?? 0).padStart(2, "0")

export const startOf = ({ on_h, on_m }: ExitTimer) => on_h * 3600 + on_m * 60

/** Seconds from start to stop; a stop before the start lies on the next day. */
export function spanOf(timer: ExitTimer): number {
  const stop = timer.off_h * 3600 + timer.off_m * 60 + timer.off_s
  return (stop - startOf(timer) + DAY) % DAY
}

export function stopAt(seconds: number): Pick<ExitTimer, "off_h" | "off_m" | "off_s"> {
  const time = seconds % DAY
  return {
    off_h: Math.floor(time / 3600),
    off_m: Math.floor(time / 60) % 60,
    off_s: time % 60,
  }
}

/** Hours, minutes and seconds of a time field's text; what can't be read counts as 0. */
export function readTime(text: string): [number, number, number] {
  const [hours = 0, minutes = 0, seconds = 0] = text.split(":").map((part) => Number(part) || 0)
  return [hours, minutes, seconds]
}

export const startText = (timer: ExitTimer) => `${twoDigits(timer.on_h)}:${twoDigits(timer.on_m)}`

export const stopText = (timer: ExitTimer) =>
  `${twoDigits(timer.off_h)}:${twoDigits(timer.off_m)}:${twoDigits(timer.off_s)}`

export const rangeText = (timer: ExitTimer | undefined) =>
  timer ? `${startText(timer)} → ${stopText(timer)}` : "—"

export function readCount(text: string, max: number): number {
  const value = Number.parseInt(plainNumber(text), 10)
  return Number.isNaN(value) ? 0 : Math.min(max, Math.max(0, value))
}
