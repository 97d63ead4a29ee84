/*
 * Shows the areas one at a time in a row that is swiped sideways, with the name of the current one
 * on top and dots, plus optional arrows, below. The index in `chosen` is the state behind it:
 * `usePager` reports a new page through `setChosen`, while arrows, dots and the linked area ask
 * for a page through `goTo`. The name, the dots and the hidden state of each page follow `current`
 * at once; which pages have their plan drawn follows a deferred copy. When the linked area becomes
 * another, the row moves there by itself.
 */
import { ChevronLeft, ChevronRight } from "lucide-react"
import { type ReactNode, useDeferredValue, useEffect, useRef, useState } from "react"
import { StageRoom } from "@/areas/stage"
import { PageDots } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { LocalDevice } from "@/live/records"
import type { DeviceView } from "@/live/views"
import type { LocalRoom } from "@/places/runtime"
import { usePager } from "../pager/usePager"

export interface AreaStagePagerProps {
  /**
   * Must hold at least one area: with an empty list `current` would be -1 and there would be no
   * name to read for the caption.
   */
  rooms: readonly LocalRoom[]
  /** The area of the device in front. */
  linkedRoomId: string | null
  /**
   * Null leaves the linked badge out, even while the linked area is in front.
   */
  linkedDeviceName: string | null
  devices: readonly LocalDevice[]
  viewsByUuid: ReadonlyMap<string, DeviceView>
  motion: boolean
  arrows: boolean
  onInteract: () => void
}

/**
 * How many neighbours on each side have their plan drawn. With 1 and page 2 in front, pages 1, 2
 * and 3 hold a `StageRoom` and the others are empty boxes of full size, so the scroll positions
 * stay right.
 */
const DRAWN_AROUND = 1

export function AreaStagePager(props: AreaStagePagerProps) {
  // What is left in `content` is `devices` and `viewsByUuid`, which go on to each drawn
  // `StageRoom` untouched. A prop added to the interface and not taken out here reaches
  // `StageRoom` too.
  const { rooms, linkedRoomId, linkedDeviceName, motion, arrows, onInteract, ...content } = props
  const { t } = useTranslation()
  const [chosen, setChosen] = useState(0)
  // Clamped on each render because the list can shrink under the choice: with 4 chosen and three
  // areas left, this gives 2. `chosen` keeps its 4, so the fifth area is in front again if the
  // list grows back before another page is chosen.
  const current = Math.min(chosen, rooms.length - 1)
  // React may render the new page first with the old value here and draw the plans in a later,
  // interruptible render. Caption and dots therefore don't wait for the heavier `StageRoom` trees.
  const settled = useDeferredValue(current)
  const room = rooms[current]!
  const { goTo, scrollerProps } = usePager({
    count: rooms.length,
    current,
    onChange: setChosen,
    motion,
    onInteract,
  })

  // Is -1 when no device is linked or its area isn't in the list. That matches no page, so neither
  // the jump nor the badge happens.
  const linked = rooms.findIndex(({ room_id }) => room_id === linkedRoomId)
  // False until the effect has run once, so the first jump passes false to `goTo` whatever
  // `motion` says; later ones pass `motion`.
  const shown = useRef(false)
  // biome-ignore lint/correctness/useExhaustiveDependencies: later the grower may look elsewhere
  useEffect(() => {
    // Runs when the linked index changes, not on each render, so someone who has paged elsewhere
    // stays there while the same area remains linked. Adding `current` to the dependencies would
    // pull them back after every swipe.
    if (linked >= 0) goTo(linked, motion && shown.current)
    shown.current = true
  }, [linked])

  // Wraps round at both ends. Adding the length keeps the sum from going negative, as `%` in
  // JavaScript keeps the sign: of three areas, back from 0 gives (0 - 1 + 3) % 3 = 2, and on from
  // 2 gives (2 + 1 + 3) % 3 = 0.
  function step(by: number) {
    onInteract()
    goTo((current + by + rooms.length) % rooms.length)
  }

  // Pages out of front are `inert` and hidden from screen readers, so focus can't land in a plan
  // that is scrolled away, and they get no motion. The caption and the bottom bar let pointers
  // through to the scroller beneath; the dots and arrows switch pointer events back on for
  // themselves.
  return (
    <>
      <div
        {...scrollerProps}
        // Below the caption, which would cover what stands at the top of the plan.
        className="absolute inset-x-0 top-9 bottom-0 flex snap-x snap-mandatory overflow-x-auto overscroll-x-contain scrollbar-none"
      >
        {rooms.map((area, index) => (
          <div
            key={area.room_id}
            data-testid="ov2-stage-area"
            data-room={area.room_id}
            aria-hidden={index !== current}
            inert={index !== current}
            className="size-full shrink-0 contain-strict snap-center snap-always"
          >
            {Math.abs(index - settled) <= DRAWN_AROUND && (
              <StageRoom
                {...content}
                room={area}
                motion={motion && index === current}
                onInteract={onInteract}
              />
            )}
          </div>
        ))}
      </div>
      <div className="pointer-events-none absolute inset-x-0 top-0 flex items-center gap-3">
        <p
          data-testid="ov2-stage-room"
          className="min-w-0 max-w-full truncate rounded-full bg-background/85 px-3 py-1 text-sm font-semibold"
        >
          {room.name}
        </p>
        {linked === current && linkedDeviceName && (
          <p
            data-testid="ov2-stage-linked"
            className="flex min-w-0 items-center gap-1.5 rounded-full bg-background/85 px-3 py-1 text-xs max-[18rem]:hidden"
          >
            <span aria-hidden className="size-1.5 shrink-0 rounded-full bg-leaf" />
            <span className="truncate">
              {t("overview.v2.stage_area_of_device", { name: linkedDeviceName })}
            </span>
          </p>
        )}
      </div>
      {rooms.length > 1 && (
        <div className="pointer-events-none absolute inset-x-3 bottom-1 flex items-center justify-between">
          {arrows && (
            <Arrow
              testId="ov2-stage-prev"
              label={t("overview.v2.stage_prev")}
              onClick={() => step(-1)}
            >
              <ChevronLeft aria-hidden />
            </Arrow>
          )}
          <div className="relative mx-auto min-w-0">
            <span
              aria-hidden
              className="absolute inset-x-0 inset-y-3 rounded-full bg-background/85"
            />
            <PageDots
              role="tablist"
              aria-label={t("overview.v2.stage_label")}
              names={rooms.map((_, index) =>
                t("overview.v2.stage_area_dot", { n: index + 1, total: rooms.length }),
              )}
              current={current}
              onSelect={goTo}
              className="pointer-events-auto"
            />
          </div>
          {arrows && (
            <Arrow
              testId="ov2-stage-next"
              label={t("overview.v2.stage_next")}
              onClick={() => step(1)}
            >
              <ChevronRight aria-hidden />
            </Arrow>
          )}
        </div>
      )}
    </>
  )
}

interface ArrowProps {
  testId: string
  label: string
  onClick: () => void
  children: ReactNode
}

/**
 * The label is the button's only name for screen readers, since the icons passed as children are
 * `aria-hidden`.
 */
function Arrow({ testId, label, onClick, children }: ArrowProps) {
  return (
    <button
      type="button"
      data-testid={testId}
      aria-label={label}
      onClick={onClick}
      className="pointer-events-auto mb-2 flex size-11 shrink-0 items-center justify-center rounded-full border bg-background/85 transition-colors hover:bg-background"
    >
      {children}
    </button>
  )
}
