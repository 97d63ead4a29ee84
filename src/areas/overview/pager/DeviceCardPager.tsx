import { type ReactNode, type Ref, useDeferredValue, useImperativeHandle, useState } from "react"
import { useAppForeground } from "@/core/platform"
import { cn } from "@/core/ui"
import type { DeviceView } from "@/devices/live"
import { useTranslation } from "@/i18n"
import { OverviewDeviceCard } from "../card/OverviewDeviceCard"
import { PageDots } from "./PageDots"
import { useAutoAdvance } from "./useAutoAdvance"
import { usePager } from "./usePager"

const PAGE_GAP_PX = 10

export interface TrailingPage {
  label: string
  dwellMs: number
  content: ReactNode
}

interface DeviceCardPagerProps {
  views: readonly DeviceView[]
  /** Comes after the devices. */
  trailing?: TrailingPage
  current: number
  onChange: (page: number) => void
  motion: boolean
  ref?: Ref<DeviceCardPagerHandle>
}

export interface DeviceCardPagerHandle {
  /** Somebody is at the screen: the next page comes later. */
  touch: () => void
}

export function DeviceCardPager(props: DeviceCardPagerProps) {
  const { views, trailing, current, onChange, motion, ref } = props
  const { t } = useTranslation()
  const foreground = useAppForeground()
  // A tap shows at the dots first; the cards follow when there is time for them.
  const settled = useDeferredValue(current)
  const names = views.map((_, index) =>
    t("overview.v2.page_dot", { n: index + 1, total: views.length }),
  )
  if (trailing) names.push(trailing.label)
  const autoplay = useAutoAdvance({
    count: names.length,
    current,
    enabled: motion && foreground,
    onAdvance: (page) => goTo(page),
    delayMs: current === views.length ? trailing?.dwellMs : undefined,
  })
  const { touch } = autoplay
  useImperativeHandle(ref, () => ({ touch }), [touch])
  const { goTo, scrollerProps } = usePager({
    count: names.length,
    current,
    onChange,
    motion,
    gap: PAGE_GAP_PX,
    onInteract: touch,
  })
  return (
    <section data-testid="ov2-pager">
      <div
        {...scrollerProps}
        className="flex snap-x snap-mandatory overflow-x-auto overscroll-x-contain scrollbar-none"
        style={{ gap: PAGE_GAP_PX }}
      >
        {views.map((view, index) => (
          <Page key={view.uuid} isCurrent={index === current}>
            <CardOnceNear
              view={view}
              live={Math.abs(index - settled) <= 1}
              active={index === settled}
              motion={motion}
            />
          </Page>
        ))}
        {trailing && <Page isCurrent={current === views.length}>{trailing.content}</Page>}
      </div>
      {names.length > 1 && (
        <PageDots
          label={t("nav.devices")}
          names={names}
          current={current}
          onSelect={goTo}
          countdown={autoplay}
          className="-mb-2"
        />
      )}
    </section>
  )
}

function Page({ isCurrent, children }: { isCurrent: boolean; children: ReactNode }) {
  return (
    <div
      inert={!isCurrent}
      className={cn(
        "ov2-page w-full shrink-0 contain-content snap-center snap-always transition-[scale,opacity] duration-300 ease-calm",
        !isCurrent && "scale-[0.955] opacity-55",
      )}
    >
      {children}
    </div>
  )
}

type CardProps = Parameters<typeof OverviewDeviceCard>[0]

/** A tenant may have hundreds of devices: a card is drawn when somebody first comes near it. */
function CardOnceNear(props: CardProps) {
  const [wasNear, setWasNear] = useState(props.live)
  if (props.live && !wasNear) setWasNear(true)
  return wasNear && <OverviewDeviceCard {...props} />
}
