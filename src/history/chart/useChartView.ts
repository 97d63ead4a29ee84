import { useCallback, useState } from "react"
import type { TimeWindow } from "@/history/lines"

interface Zoom {
  view: TimeWindow
  /** Where the range ended when the zoom began: new readings don't push away what one looks at. */
  anchor: number
}

/** The part of the range that is looked at, and the moment whose values are read. */
export function useChartView() {
  const [zoom, setZoom] = useState<Zoom | null>(null)
  const [cursor, setCursor] = useState<number | null>(null)

  const setView = useCallback((view: TimeWindow | null, liveEnd: number) => {
    setZoom((before) => view && { view, anchor: before?.anchor ?? liveEnd })
    setCursor(null)
  }, [])
  const showAll = useCallback(() => {
    setZoom(null)
    setCursor(null)
  }, [])

  return { zoom, setView, showAll, cursor, setCursor }
}
