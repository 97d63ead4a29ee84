import { type RefObject, useState } from "react"
import {
  placeTapPreview,
  previewStart,
  type TapPreview,
  TimelineTapPreview,
  useTimelineGestures,
} from "@/organizer/timeline/clips"
import type { TimelineZoom, TimeRange } from "@/organizer/timeline/scale"
import type { TimelineEditing } from "./TimelineView"

interface TapCreationInput {
  lanesRef: RefObject<HTMLElement | null>
  zoom: TimelineZoom
  range: TimeRange
  laneCount: number
  editing?: TimelineEditing
}

/** A tap beside the items shows where a new one would be; it is created after a yes. */
export function useTapCreation(input: TapCreationInput) {
  const { lanesRef, zoom, range, laneCount, editing } = input
  const scale = `${zoom} ${range.rangeStart.getTime()}`
  const [opened, setOpened] = useState<{ preview: TapPreview; scale: string } | null>(null)
  // Its place is counted from the range's start, and means nothing on another scale.
  const preview = opened?.scale === scale ? opened.preview : null
  const show = (next: TapPreview) => setOpened({ preview: next, scale })

  const handlers = useTimelineGestures({
    lanesRef,
    zoom,
    onZoomChange: (next) => editing?.onZoomChange(next),
    onTap: (point) =>
      show(
        placeTapPreview(
          point,
          { widthPx: lanesRef.current?.clientWidth ?? 0, count: laneCount },
          zoom,
        ),
      ),
  })
  if (!editing) return { handlers: {}, preview: null }

  return {
    handlers,
    preview: preview && (
      <TimelineTapPreview
        preview={preview}
        laneCount={laneCount}
        rangeStart={range.rangeStart}
        zoom={zoom}
        onChange={show}
        onDismiss={() => setOpened(null)}
        onConfirm={() => {
          setOpened(null)
          const start = previewStart(preview, range.rangeStart, zoom)
          editing.onCreate(start, preview.durationMin, preview.laneIndex)
        }}
      />
    ),
  }
}
