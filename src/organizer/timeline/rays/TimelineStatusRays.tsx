import type { CSSProperties } from "react"
import { CLIP_TOP_OFFSET_PX, laneStyle, MIN_CLIP_HEIGHT_PX } from "@/organizer/timeline/clips"
import { minutesBetween } from "@/organizer/timeline/scale"
import type { ReelState } from "./model/reels"
import "./rays.css"

const SHOTS = 3
const SEGMENTS = [0, 1, 2, 3]

export interface RayView {
  rangeStart: Date
  pxPerMin: number
  laneCount: number
  viewport: { topPx: number; heightPx: number }
  /** How often a ray is repeated for one target. */
  shotCount?: number
}

interface TimelineStatusRaysProps extends RayView {
  reelStates: readonly ReelState[]
}

/** Short rays from the middle of the screen toward what needs attention. */
export function TimelineStatusRays({ reelStates, ...view }: TimelineStatusRaysProps) {
  return (
    <div
      aria-hidden
      data-testid="timeline-ray-overlay-v2"
      className="pointer-events-none absolute inset-0"
    >
      {reelStates.map(
        ({ reelIndex, target }) =>
          target &&
          reelIndex < view.laneCount && (
            <Ray
              key={`${reelIndex} ${target.id}`}
              reelIndex={reelIndex}
              target={target}
              {...view}
            />
          ),
      )}
    </div>
  )
}

interface RayProps extends RayView {
  reelIndex: number
  target: NonNullable<ReelState["target"]>
}

function Ray({ reelIndex, target, ...view }: RayProps) {
  const { rangeStart, pxPerMin, laneCount, viewport, shotCount = SHOTS } = view
  const centre = viewport.topPx + viewport.heightPx / 2
  const boxTop = minutesBetween(rangeStart, target.start) * pxPerMin + CLIP_TOP_OFFSET_PX
  const toBox = boxTop - centre
  const isUp = toBox < 0
  const isVisible = Math.abs(toBox) <= viewport.heightPx / 2
  const travel = isVisible ? toBox : (viewport.heightPx / 2) * (isUp ? -1 : 1)
  const ray = { "--ray-shots": shotCount, "--ray-travel": `${travel}px` } as CSSProperties
  const lane = laneStyle(reelIndex, laneCount)
  return (
    <>
      <div
        data-testid="timeline-status-ray-column"
        data-reel-index={reelIndex}
        data-color={target.state}
        data-direction={isUp ? "up" : "down"}
        data-box-visible={isVisible}
        className="timeline-ray"
        style={{ ...ray, left: lane.left, top: centre }}
      >
        {SEGMENTS.map((index) => (
          <span
            key={index}
            data-testid="timeline-status-ray-segment"
            style={{ top: index * (isUp ? 10 : -10), opacity: 1 - 0.18 * index }}
          />
        ))}
      </div>
      {isVisible && (
        <div
          data-testid="timeline-status-ray-flash"
          data-reel-index={reelIndex}
          data-color={target.state}
          className="timeline-ray-flash"
          style={{
            ...ray,
            ...lane,
            top: boxTop,
            height: Math.max(MIN_CLIP_HEIGHT_PX, target.durationMin * pxPerMin),
          }}
        />
      )}
    </>
  )
}
