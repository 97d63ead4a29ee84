import type { ChartPoints, TimeWindow } from "@/history/lines"
import type { SensorFamily } from "@/history/sensors"
import type { FamilyScales } from "./scales"

export const CHART_MARGINS = { left: 40, right: 46, top: 10, bottom: 26 } as const

export interface ChartTheme {
  dark: boolean
  ink: string
  grid: string
  /** The ring that sets dots off from their line. */
  surface: string
  tag: string
  tagInk: string
}

export const CHART_THEMES: Record<"light" | "dark", ChartTheme> = {
  light: {
    dark: false,
    ink: "rgba(28,26,30,0.66)",
    grid: "rgba(28,26,30,0.12)",
    surface: "#d6d2da",
    tag: "#2a272e",
    tagInk: "#f4f2f7",
  },
  dark: {
    dark: true,
    ink: "rgba(236,233,242,0.66)",
    grid: "rgba(236,233,242,0.11)",
    surface: "#45424d",
    tag: "#e9e6ef",
    tagInk: "#1d1b21",
  },
}

export interface ChartLine {
  id: string
  family: SensorFamily
  color: string
  dash: readonly number[]
  points: ChartPoints
}

/** Everything that one frame shows. Lengths are in CSS pixels. */
export interface ChartInput {
  width: number
  height: number
  pixelRatio: number
  lines: readonly ChartLine[]
  window: TimeWindow
  theme: ChartTheme
  locale: string
  cursor: number | null
  now: number
  /** From 0 to 1: how far the halo of live dots has grown. */
  pulse: number
  /** From 0 to 1: how much of the plot new lines have reached. */
  reveal: number
  /** Axes on their way to new values; without them, they fit the window exactly. */
  scales?: FamilyScales
  formatAxis: (family: SensorFamily, value: number) => string
  formatValue: (line: ChartLine, value: number) => string
}

export interface Plot {
  left: number
  top: number
  width: number
  height: number
  right: number
  bottom: number
}

export function plotOf({ width, height }: Pick<ChartInput, "width" | "height">): Plot {
  const { left, right, top, bottom } = CHART_MARGINS
  return {
    left,
    top,
    width: width - left - right,
    height: height - top - bottom,
    right: width - right,
    bottom: height - bottom,
  }
}

export const intervalCount = ({ height }: Pick<Plot, "height">) =>
  Math.max(4, Math.round(height / 44))
