import type { ChartPoints } from "@/history/lines"

export interface ExportSeries {
  label: string
  unit: string
  points: ChartPoints
}

interface CsvSeries {
  label: string
  unit: string
  /** Whole seconds since the epoch. */
  points: readonly { time: number; value: number }[]
}

export function seriesToCsv(series: readonly ExportSeries[]): string {
  return buildCsv(
    series.map(({ label, unit, points }) => ({
      label,
      unit,
      points: points.flatMap((point) =>
        point ? [{ time: Math.floor(point.t / 1000), value: point.v }] : [],
      ),
    })),
  )
}

function buildCsv(series: readonly CsvSeries[]): string {
  const columns = series.map(
    ({ points }) =>
      new Map(points.map(({ time, value }) => [time, String(Math.round(value * 100) / 100)])),
  )
  const times = [...new Set(columns.flatMap((column) => [...column.keys()]))].sort((a, b) => a - b)
  const rows = [
    ["Fecha", ...series.map(({ label, unit }) => (unit ? `${label} (${unit})` : label))],
    ...times.map((time) => [minuteOf(time), ...columns.map((column) => column.get(time) ?? "")]),
  ]
  return rows.map((row) => row.map(quoted).join(",")).join("\n")
}

const minuteOf = (time: number) =>
  new Date(time * 1000).toISOString().slice(0, 16).replace("T", " ")

const quoted = (field: string) =>
  /[",\n]/.test(field) ? `"${field.replaceAll('"', '""')}"` : field
