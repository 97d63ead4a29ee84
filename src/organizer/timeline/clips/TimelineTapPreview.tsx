import { addMinutes, format } from "date-fns"
import { Check, ChevronDown, ChevronUp, X } from "lucide-react"
import { useEffect, useRef, useState } from "react"
import { useTranslation, writtenDate } from "@/i18n"
import { writtenDuration } from "@/organizer/items/schedule"
import { DAY_MIN, PX_PER_MIN_BY_ZOOM, type TimelineZoom } from "@/organizer/timeline/scale"
import { alsoByMouse, type FingerEvent } from "./alsoByMouse"
import { CLIP_TOP_OFFSET_PX, laneStyle } from "./model/geometry"
import {
  adjustTapPreview,
  type PreviewHandle,
  previewStart,
  type TapPreview,
} from "./model/tapPreview"
import "./clips.css"

interface TimelineTapPreviewProps {
  preview: TapPreview
  laneCount: number
  rangeStart: Date
  zoom: TimelineZoom
  onChange: (preview: TapPreview) => void
  onConfirm: () => void
  onDismiss: () => void
}

/** The item that would be created, to be moved and stretched before the yes. */
export function TimelineTapPreview(props: TimelineTapPreviewProps) {
  const { preview, laneCount, rangeStart, zoom, onChange, onConfirm, onDismiss } = props
  const { t } = useTranslation()
  const [held, setHeld] = useState<PreviewHandle | null>(null)
  const grip = useRef({ y: 0, before: preview })
  const box = useRef<HTMLDivElement>(null)
  useEffect(() => {
    // A tap at the edge would leave a part of it, and its buttons, out of sight.
    box.current?.scrollIntoView({ block: "nearest", inline: "nearest" })
  }, [])
  const pxPerMin = PX_PER_MIN_BY_ZOOM[zoom]
  const start = previewStart(preview, rangeStart, zoom)
  const end = addMinutes(start, preview.durationMin)
  // Of a longer one, the hours alone would say neither the day nor the end.
  const span =
    preview.durationMin < DAY_MIN
      ? `${format(start, "HH:mm")} – ${format(end, "HH:mm")}`
      : writtenDate(start, { day: "numeric", month: "short", hour: "2-digit", minute: "2-digit" })

  const handle = (name: PreviewHandle) => ({
    "data-active": held === name,
    ...alsoByMouse({
      onTouchStart({ touches }: FingerEvent) {
        const finger = touches[0]
        if (!finger || touches.length > 1) return
        grip.current = { y: finger.clientY, before: preview }
        setHeld(name)
      },
      onTouchMove({ touches }: FingerEvent) {
        const finger = touches[0]
        if (!finger || touches.length > 1 || held !== name) return
        onChange(adjustTapPreview(grip.current.before, name, finger.clientY - grip.current.y, zoom))
      },
      onTouchEnd: () => setHeld(null),
      onTouchCancel() {
        if (held === name) onChange(grip.current.before)
        setHeld(null)
      },
    }),
    // A browser gives a finger's tap to the nearest thing that can be clicked: to a button beside it.
    onClick: () => undefined,
  })

  return (
    <div
      ref={box}
      data-testid="timeline-tap-preview"
      data-active={held !== null}
      className="tap-preview"
      style={{
        ...laneStyle(preview.laneIndex, laneCount),
        top: CLIP_TOP_OFFSET_PX + preview.startMin * pxPerMin,
        height: preview.durationMin * pxPerMin,
      }}
    >
      <button
        type="button"
        data-testid="tap-preview-confirm"
        aria-label={t("organizer.timeline_preview_confirm")}
        onClick={onConfirm}
        className="tap-preview-button left-[3px] bg-[#10b981]"
      >
        <Check aria-hidden strokeWidth={3} />
      </button>
      <button
        type="button"
        data-testid="tap-preview-dismiss"
        aria-label={t("organizer.timeline_preview_dismiss")}
        onClick={onDismiss}
        className="tap-preview-button right-[3px] bg-[#dc2626]"
      >
        <X aria-hidden strokeWidth={3} />
      </button>
      <div
        {...handle("top")}
        data-testid="tap-preview-arrow-top"
        className="tap-preview-handle inset-x-[34px] top-0 h-7"
      >
        <ChevronUp aria-hidden />
      </div>
      <div {...handle("body")} data-testid="tap-preview-body" className="tap-preview-body">
        <span>{span}</span>
        <span className="font-normal">{writtenDuration(preview.durationMin, t)}</span>
      </div>
      <div
        {...handle("bottom")}
        data-testid="tap-preview-arrow-bottom"
        className="tap-preview-handle inset-x-0 bottom-0 h-[22px]"
      >
        <ChevronDown aria-hidden />
      </div>
    </div>
  )
}
