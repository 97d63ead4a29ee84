import type { ExpertEvidence, ExpertRecommendation, TextParams } from "@/history/reports"
import { getHistorySensor, type HistorySensorId } from "@/history/sensors"
import type {
  ExpertAnalysis,
  ExpertDefinition,
  ExpertInput,
  GridSeries,
  RankedFinding,
} from "./definition"
import { endsOf, hasBothEnds, type SeriesStats, seriesStats } from "./seriesStats"

const ID = "period_summary"

/** The least change over a period that is worth a sentence, in the sensor's unit. */
const TREND_THRESHOLDS: Record<HistorySensorId, number> = {
  temp: 1,
  temp2: 1,
  humidity: 5,
  co2: 100,
  vpd: 0.2,
  fanOut: 10,
  fanIn: 10,
  light: 10,
  ambientLight: 10,
}

interface SummarisedSeries {
  input: ExpertInput
  device: string
  sensor: HistorySensorId
  series: GridSeries
  /** The same sensor in the period before. */
  previous: GridSeries
  stats: SeriesStats
}

/** Plain figures and facts: it never judges them. */
export function analyzePeriodSummary(input: ExpertInput): ExpertAnalysis {
  const summarised = input.devices.flatMap(({ deviceId, sensors }) =>
    Object.entries(sensors).flatMap(([id, series]): SummarisedSeries[] => {
      const stats = seriesStats(series)
      const sensor = id as HistorySensorId
      const before = input.previous?.find((device) => device.deviceId === deviceId)
      const previous = before?.sensors[sensor] ?? []
      return stats ? [{ input, device: deviceId, sensor, series, previous, stats }] : []
    }),
  )
  return {
    verdict: "ok",
    findings: summarised.flatMap((series) => [
      summary(series),
      ...comparison(series),
      ...spikes(series),
      ...trend(series),
      ...gaps(series),
    ]),
    recommendations: summarised.length > 0 ? recommendations(input, summarised) : [],
  }
}

const isoTime = (seconds: number) => new Date(seconds * 1000).toISOString()

function rounded(sensor: HistorySensorId, value: number): number {
  // A tiny fall must not read as "-0".
  return Number(value.toFixed(getHistorySensor(sensor).decimals)) + 0
}

type Span = readonly [startSec: number, endSec: number]

interface Fact {
  code: string
  text?: string
  magnitude: number
  params: TextParams
  /** About the whole period, unless it has a span of its own. */
  evidence: (Pick<ExpertEvidence, "stat" | "value"> & { span?: Span })[]
}

function finding({ input, device, sensor }: SummarisedSeries, fact: Fact): RankedFinding {
  const period: Span = [input.startSec, input.endSec]
  return {
    code: fact.code,
    severity: "info",
    textKey: `experts.${ID}.findings.${fact.text ?? fact.code}`,
    params: { device, sensor, unit: getHistorySensor(sensor).unit, ...fact.params },
    evidence: fact.evidence.map(({ stat, value, span: [start, end] = period }) => ({
      device,
      sensor,
      stat,
      value,
      window: { start: isoTime(start), end: isoTime(end) },
    })),
    magnitude: fact.magnitude,
  }
}

function summary(series: SummarisedSeries): RankedFinding {
  const { input, sensor, stats } = series
  const min = rounded(sensor, stats.min.v)
  const max = rounded(sensor, stats.max.v)
  const mean = rounded(sensor, stats.mean)
  const min_at = isoTime(stats.min.t)
  const max_at = isoTime(stats.max.t)
  const stepFrom = (t: number): Span => [t, t + input.stepSec]
  return finding(series, {
    code: "series_summary",
    magnitude: 0,
    params: { min, max, mean, min_at, max_at },
    evidence: [
      { stat: "min", value: min, span: stepFrom(stats.min.t) },
      { stat: "max", value: max, span: stepFrom(stats.max.t) },
      { stat: "mean", value: mean },
    ],
  })
}

/** Only of the steps that both periods have: a night without readings alone would change the average. */
function comparison(series: SummarisedSeries): RankedFinding[] {
  const { sensor, stats } = series
  const shared = series.series.flatMap(({ v }, step) => {
    const before = series.previous[step]?.v ?? null
    return v === null || before === null ? [] : [{ v, before }]
  })
  if (shared.length < series.series.length / 2) return []
  const sharedMean = meanOf(shared.map(({ v }) => v))
  const previous = meanOf(shared.map(({ before }) => before))
  const delta = rounded(sensor, sharedMean - previous)
  const mean = rounded(sensor, sharedMean)
  // Beside the whole period's average, a change of another one would read as a contradiction.
  const isOther = mean !== rounded(sensor, stats.mean)
  return [
    finding(series, {
      code: "vs_previous",
      text: isOther ? "vs_previous_shared" : undefined,
      magnitude: Math.abs(delta),
      params: { delta, previous: rounded(sensor, previous), mean },
      evidence: [{ stat: "mean", value: mean }],
    }),
  ]
}

const meanOf = (values: readonly number[]) => values.reduce((sum, v) => sum + v, 0) / values.length

function spikes(series: SummarisedSeries): RankedFinding[] {
  const count = series.stats.spikes
  if (count === 0) return []
  const evidence = [{ stat: "count", value: count } as const]
  return [finding(series, { code: "spikes", magnitude: count, params: { count }, evidence })]
}

function trend(series: SummarisedSeries): RankedFinding[] {
  const { input, sensor, stats } = series
  if (stats.slopePerHour === null || !hasBothEnds(series.series)) return []
  const change = (stats.slopePerHour * (input.endSec - input.startSec)) / 3600
  const threshold = TREND_THRESHOLDS[sensor]
  const netChange = netChangeOf(series, Math.sign(change))
  if (Math.abs(change) < threshold || netChange < threshold / 2) return []
  // Nor may the sentence claim a rise that the two ends contradict.
  const isBorneOut = netChange >= Math.abs(change) / 2
  const shown = rounded(sensor, isBorneOut ? change : netChange * Math.sign(change))
  return [
    finding(series, {
      code: "trend",
      text: shown > 0 ? "trend_up" : "trend_down",
      magnitude: Math.abs(shown),
      params: { change: Math.abs(shown) },
      evidence: [{ stat: "slope", value: stats.slopePerHour }],
    }),
  ]
}

/**
 * Over a day and a night, readings lean to one side and still end where they began. A period's first
 * readings are a little later in the day than its last, which tells while the lights go on or off;
 * the period before ends at the very hour.
 */
function netChangeOf({ series, previous }: SummarisedSeries, direction: number): number {
  const ends = endsOf(series)
  if (!ends) return 0
  const beginnings = [ends.first, endsOf(previous)?.last ?? ends.first]
  return Math.min(...beginnings.map((first) => (ends.last - first) * direction))
}

function gaps(series: SummarisedSeries): RankedFinding[] {
  const { input, stats } = series
  const [first] = stats.gaps
  if (!first) return []
  const count = stats.gaps.length
  const longest = stats.gaps.reduce((most, gap) => (gap.samples > most.samples ? gap : most), first)
  const minutes = Math.round((longest.samples * input.stepSec) / 60)
  return [
    finding(series, {
      code: "gaps",
      magnitude: minutes,
      params: { count, longest_min: minutes },
      evidence: [
        { stat: "count", value: count, span: [longest.startT, longest.endT + input.stepSec] },
      ],
    }),
  ]
}

function recommendations(
  { range }: ExpertInput,
  summarised: readonly SummarisedSeries[],
): ExpertRecommendation[] {
  const series = summarised.map(({ device, sensor }) => ({ deviceId: device, sensor }))
  return [
    {
      code: "open_history",
      textKey: `experts.${ID}.recs.open_history`,
      params: {},
      action: { kind: "open_history", areaId: null, series, range },
    },
    {
      code: "rerun",
      textKey: `experts.${ID}.recs.rerun`,
      params: {},
      action: { kind: "rerun", expertId: ID },
    },
  ]
}

export const PERIOD_SUMMARY_EXPERT: ExpertDefinition = {
  id: ID,
  version: "1.3.0",
  name: "Varenio",
  titleKey: `experts.${ID}.title`,
  summaryKey: `experts.${ID}.summary`,
  surfaces: ["history", "area", "tab"],
  needs: {
    sensors: ["temp", "humidity", "co2", "vpd"],
    minCoveragePct: 50,
    reference: false,
    comparePrevious: true,
  },
  defaultRange: "24h",
  analyze: analyzePeriodSummary,
}
