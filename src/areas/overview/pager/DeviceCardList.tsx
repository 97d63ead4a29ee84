import { useRef } from "react"
import { cn } from "@/core/ui"
import { type DeviceView, useInView } from "@/live/views"
import { OverviewDeviceCard } from "../card/OverviewDeviceCard"

interface DeviceCardListProps {
  views: readonly DeviceView[]
  current: number
  onChange: (index: number) => void
  motion: boolean
}

export function DeviceCardList({ views, current, onChange, motion }: DeviceCardListProps) {
  return (
    <ul
      data-testid="ov2-device-list"
      className="relative -m-1 flex min-h-0 flex-col gap-4 overflow-y-auto p-1"
    >
      {views.map((view, index) => (
        <DeviceItem
          key={view.uuid}
          view={view}
          selected={index === current}
          onSelect={() => onChange(index)}
          motion={motion}
        />
      ))}
    </ul>
  )
}

interface DeviceItemProps {
  view: DeviceView
  selected: boolean
  onSelect: () => void
  motion: boolean
}

function DeviceItem({ view, selected, onSelect, motion }: DeviceItemProps) {
  const item = useRef<HTMLLIElement>(null)
  const inView = useInView(item)
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the keyboard selects by moving the focus inside
    <li
      ref={item}
      data-testid="ov2-device-item"
      data-selected={selected}
      onClick={onSelect}
      onFocus={onSelect}
      className={cn("shrink-0 rounded-2xl", selected && "ring-2 ring-ring")}
    >
      <OverviewDeviceCard view={view} live={inView} active={selected} motion={motion} />
    </li>
  )
}
