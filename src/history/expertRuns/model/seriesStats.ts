import type { GridSeries } from "./definition"

interface Sample {
  t: number
  v: number
}

export interface GapRun {
  startT: number
  endT: number
  samples: number
}

export interface SeriesStats {
  min: Sample
  max: Sample
  mean: number
  spikes: number
  /** Null with fewer than two readings. */
  slopePerHour: number | null
  gaps: GapRun[]
}

const readings = (series: GridSeries): Sample[] =>
  series.flatMap(({ t, v }) => (v === null ? [] : [{ t, v }]))

export function seriesStats(series: GridSeries): SeriesStats | null {
  const samples = readings(series)
  const [first] = samples
  if (!first) return null
  return {
    min: samples.reduce((least, sample) => (sample.v < least.v ? sample : least), first),
    max: samples.reduce((most, sample) => (sample.v > most.v ? sample : most), first),
    mean: samples.reduce((sum, { v }) => sum + v, 0) / samples.length,
    spikes: findSpikes(series).length,
    slopePerHour: theilSenSlopePerHour(series),
    gaps: findGaps(series),
  }
}

export function findGaps(series: GridSeries, shortest = 2): GapRun[] {
  const runs: GapRun[] = []
  let run: GapRun | null = null
  for (const { t, v } of series) {
    if (v !== null) run = null
    else if (run) {
      run.endT = t
      run.samples += 1
    } else {
      run = { startT: t, endT: t, samples: 1 }
      runs.push(run)
    }
  }
  return runs.filter(({ samples }) => samples >= shortest)
}

const SPIKE_TIMES_USUAL = 6
const SPIKE_SHARE_OF_SPAN = 0.25

/**
 * Readings that stand out from two neighbours that agree with each other: far more than readings
 * of this series usually do, and by a good part of all that it ever moved.
 */
export function findSpikes(series: GridSeries): Sample[] {
  const candidates = series.flatMap(({ t, v }, index) => {
    const before = series[index - 1]?.v ?? null
    const after = series[index + 1]?.v ?? null
    if (v === null || before === null || after === null) return []
    const height = Math.abs(v - (before + after) / 2)
    return [{ sample: { t, v }, height, isStep: Math.abs(after - before) > height / 2 }]
  })
  if (candidates.length === 0) return []
  const usual = medianOf(Float64Array.from(candidates, ({ height }) => height))
  const values = readings(series).map(({ v }) => v)
  const span = Math.max(...values) - Math.min(...values)
  const limit = Math.max(usual * SPIKE_TIMES_USUAL, span * SPIKE_SHARE_OF_SPAN)
  return candidates.flatMap(({ sample, height, isStep }) =>
    height > limit && !isStep ? [sample] : [],
  )
}

const END_READINGS = 3

/** A slope tells nothing of hours in which the controller was silent. */
export function hasBothEnds(series: GridSeries): boolean {
  const ends = [series.slice(0, END_READINGS), series.slice(-END_READINGS)]
  return ends.every((steps) => steps.some(({ v }) => v !== null))
}

/** Where a series begins and ends: medians, which one odd reading doesn't move. */
export function endsOf(series: GridSeries): { first: number; last: number } | null {
  const values = readings(series).map(({ v }) => v)
  if (values.length === 0) return null
  const count = Math.min(END_READINGS, Math.max(1, values.length >> 1))
  return {
    first: medianOf(Float64Array.from(values.slice(0, count))),
    last: medianOf(Float64Array.from(values.slice(-count))),
  }
}

/** The median slope between any two readings: a few odd ones don't bend it. */
export function theilSenSlopePerHour(series: GridSeries): number | null {
  const samples = readings(series)
  const slopes = new Float64Array((samples.length * (samples.length - 1)) / 2)
  let count = 0
  samples.forEach((from, index) => {
    for (let next = index + 1; next < samples.length; next++) {
      const to = samples[next]!
      if (to.t !== from.t) slopes[count++] = ((to.v - from.v) / (to.t - from.t)) * 3600
    }
  })
  return count === 0 ? null : medianOf(slopes.subarray(0, count))
}

/** Reorders the numbers. Selecting is several times faster than sorting a quarter of a million. */
function medianOf(numbers: Float64Array): number {
  const middle = numbers.length >> 1
  const upper = select(numbers, middle)
  if (numbers.length % 2 === 1) return upper
  // All that stands before the selected place is smaller.
  const lower = numbers.subarray(0, middle).reduce((most, value) => Math.max(most, value))
  return (lower + upper) / 2
}

function select(numbers: Float64Array, place: number): number {
  let low = 0
  let high = numbers.length - 1
  while (low < high) {
    const pivot = numbers[(low + high) >> 1]!
    let left = low
    let right = high
    while (left <= right) {
      while (numbers[left]! < pivot) left += 1
      while (numbers[right]! > pivot) right -= 1
      if (left > right) break
      const moved = numbers[left]!
      numbers[left] = numbers[right]!
      numbers[right] = moved
      left += 1
      right -= 1
    }
    if (place <= right) high = right
    else if (place >= left) low = left
    else break
  }
  return numbers[place]!
}
