import { memo, useRef, useState } from "react"
import { cn, ListEnd, useInView } from "@/core/ui"
import type { DeviceView } from "@/live/views"
import { OverviewDeviceCard } from "../card/OverviewDeviceCard"

interface DeviceCardListProps {
  views: readonly DeviceView[]
  current: number
  onChange: (index: number) => void
  motion: boolean
}

const CARDS_AT_ONCE = 24

export function DeviceCardList({ views, current, onChange, motion }: DeviceCardListProps) {
  const [made, setMade] = useState(CARDS_AT_ONCE)
  return (
    <ul
      data-testid="ov2-device-list"
      className="relative -m-1 flex min-h-0 flex-col gap-4 overflow-y-auto p-1"
    >
      {views.slice(0, made).map((view, index) => (
        <DeviceItem
          key={view.uuid}
          view={view}
          index={index}
          selected={index === current}
          onSelect={onChange}
          motion={motion}
        />
      ))}
      {made < views.length && (
        <ListEnd key={made} onNear={() => setMade((count) => count + CARDS_AT_ONCE)} />
      )}
    </ul>
  )
}

interface DeviceItemProps {
  view: DeviceView
  index: number
  selected: boolean
  onSelect: (index: number) => void
  motion: boolean
}

/** A tenant may have hundreds of devices: a card out of sight is neither followed nor drawn. */
const DeviceItem = memo(function DeviceItem(props: DeviceItemProps) {
  const { view, index, selected, onSelect, motion } = props
  const item = useRef<HTMLLIElement>(null)
  const inView = useInView(item)
  const drawn = useRef(view)
  if (inView) drawn.current = view
  const select = () => onSelect(index)
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the keyboard selects by moving the focus inside
    <li
      ref={item}
      data-testid="ov2-device-item"
      data-selected={selected}
      onClick={select}
      onFocus={select}
      className={cn(
        "shrink-0 rounded-2xl [contain-intrinsic-block-size:auto_24rem] [content-visibility:auto]",
        selected && "ring-2 ring-ring",
      )}
    >
      <OverviewDeviceCard
        view={drawn.current}
        live={inView}
        active={selected}
        motion={motion && inView}
      />
    </li>
  )
})
