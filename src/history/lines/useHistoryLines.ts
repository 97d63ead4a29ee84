import { type UseQueryResult, useQueries, useQueryClient } from "@tanstack/react-query"
import { useEffect, useMemo, useRef, useState } from "react"
import type { HistorySeriesRef } from "@/history/sensors"
import { useFreshnessClock } from "@/live/views"
import { type ChartPoints, type TimeWindow, withDetail } from "./model/chartPoints"
import { type DeviceLines, linesByDevice } from "./model/lineKeys"
import { useHistoryOwnerKey } from "./ownerKey"
import {
  type DeviceLinesResult,
  hasFailed,
  isAwaited,
  type KnownLine,
  LINES_KEY,
  lineOf,
  lineQuery,
} from "./queries"

/** How long a view stands still before its finer data is worth a request. */
const REST_MS = 250

export interface HistoryLines {
  /** In the order of the series; empty while nothing is known of a line. */
  points: readonly ChartPoints[]
  /** For each line: whether it is of the range asked for, and not lent by an earlier one. */
  isOfRange: readonly boolean[]
  window: TimeWindow | null
  status: "idle" | "loading" | "ready" | "error"
  /** Something of the view is still to come, also where another line has failed. */
  isIncomplete: boolean
  refetch: () => void
}

interface HistoryLinesInput {
  series: readonly HistorySeriesRef[]
  rangeMs: number
  /** The part of the range that is being looked at; null: all of it, as it grows. */
  view: TimeWindow | null
}

/**
 * Every view can be drawn at once from what is known, coarse or from a moment ago. The service is
 * only asked once the view rests.
 */
export function useHistoryLines({ series, rangeMs, view }: HistoryLinesInput): HistoryLines {
  const owner = useHistoryOwnerKey()
  const devices = useMemo(() => linesByDevice(series), [series])
  const rested = useRestedView(view)
  const queryOf = (zoom: TimeWindow | null) =>
    devices.map((lines) => lineQuery({ owner, lines, rangeMs, zoom, isLive: view === null }))
  const whole = useQueries({ queries: queryOf(null) })
  const detail = useQueries({ queries: rested ? queryOf(rested) : [] })
  useWholeRangeAgain(view === null)
  // A line grows old also while the service is silent.
  useFreshnessClock()

  const knownWhole = useKnownResults(owner, devices, whole)
  const knownDetail = useKnownResults(owner, view ? devices : NO_DEVICES, detail)
  const newest = series.map(({ device, sensor }) => lineOf(knownWhole.get(device), sensor))
  const wholeLines = useSameLines(newest)
  const detailLines = useSameLines(
    series.map(({ device, sensor }) => lineOf(knownDetail.get(device), sensor)),
  )
  const points = useMemo(
    () => wholeLines.map((line, index) => drawnPoints(line, detailLines[index])),
    [wholeLines, detailLines],
  )

  // Time goes on also where a silent device adds no points.
  const end = Math.max(...newest.map((line) => line?.window.end ?? 0))
  const results = [...whole, ...detail]
  const isMoving = view !== null && (view.start !== rested?.start || view.end !== rested.end)
  return {
    points,
    isOfRange: newest.map((line) => line !== null && spanOf(line.window) === rangeMs),
    window: view ?? (end > 0 ? { start: end - rangeMs, end } : null),
    status: statusOf(results),
    isIncomplete: isMoving || results.some(isAwaited),
    refetch: () => {
      for (const { refetch } of results) void refetch()
    },
  }
}

type Result = UseQueryResult<DeviceLinesResult>

const NO_DEVICES: readonly DeviceLines[] = []

/**
 * What each device answered last. It stays until the wanted answer arrives, also when that fails:
 * a query's own placeholder would be gone by then.
 */
function useKnownResults(
  owner: string,
  devices: readonly DeviceLines[],
  results: readonly Result[],
): ReadonlyMap<string, DeviceLinesResult> {
  const last = useRef({ owner, known: new Map<string, DeviceLinesResult>() })
  const earlier = last.current.owner === owner ? last.current.known : undefined
  const known = new Map(
    devices.flatMap(({ device }, index) => {
      const result = results[index]?.data ?? earlier?.get(device)
      return result ? [[device, result] as const] : []
    }),
  )
  last.current = { owner, known }
  return known
}

const NONE: ChartPoints = []

function drawnPoints(
  whole: KnownLine | null | undefined,
  detail: KnownLine | null | undefined,
): ChartPoints {
  if (!detail) return whole?.points ?? NONE
  return withDetail(whole?.points ?? NONE, detail.points, detail.window)
}

function statusOf(results: readonly Result[]): HistoryLines["status"] {
  if (results.length === 0) return "idle"
  // A refresh that fails counts too: the lines stay, but they aren't live any more.
  if (results.some(hasFailed)) return "error"
  return results.some(isAwaited) ? "loading" : "ready"
}

/** While a part was looked at, the whole stood still: it may end hours ago. */
function useWholeRangeAgain(isShown: boolean) {
  const cache = useQueryClient()
  useEffect(() => {
    if (!isShown) return
    const outdated = { queryKey: [LINES_KEY], type: "active", stale: true } as const
    void cache.refetchQueries(outdated, { cancelRefetch: false })
  }, [isShown, cache])
}

const spanOf = ({ start, end }: TimeWindow) => end - start

function useRestedView(view: TimeWindow | null): TimeWindow | null {
  const [rested, setRested] = useState(view)
  const { start, end } = view ?? {}
  useEffect(() => {
    if (start === undefined || end === undefined) return setRested(null)
    const timer = setTimeout(() => setRested({ start, end }), REST_MS)
    return () => clearTimeout(timer)
  }, [start, end])
  return view && rested
}

/** The list of the last drawing, as long as its lines have the same points. */
function useSameLines(list: readonly (KnownLine | null)[]): readonly (KnownLine | null)[] {
  const last = useRef(list)
  const isSame =
    last.current.length === list.length &&
    list.every((line, index) => line?.points === last.current[index]?.points)
  if (!isSame) last.current = list
  return last.current
}
