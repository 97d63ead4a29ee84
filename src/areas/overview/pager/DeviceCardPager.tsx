import {
  memo,
  type ReactNode,
  type Ref,
  useCallback,
  useDeferredValue,
  useImperativeHandle,
  useState,
} from "react"
import { useAppForeground } from "@/core/platform"
import { cn, PageDots, usePageNames } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { DeviceView } from "@/live/views"
import { OverviewDeviceCard } from "../card/OverviewDeviceCard"
import { useAutoAdvance } from "./useAutoAdvance"
import { useCardGuard } from "./useCardGuard"
import { usePager } from "./usePager"
import "../overview.css"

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
  const names = usePageNames(views.length, trailing?.label)
  const guard = useCardGuard(settled, views[settled]?.uuid)
  const autoplay = useAutoAdvance({
    count: names.length,
    current,
    enabled: motion && foreground,
    onAdvance(page) {
      guard.noteMove()
      goTo(page)
    },
    isInUse: guard.isInUse,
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
  const select = useCallback(
    (page: number) => {
      guard.noteOwnMove()
      goTo(page)
    },
    [guard, goTo],
  )
  return (
    <section
      ref={guard.cards}
      data-testid="ov2-pager"
      // A finger that begins to scroll is taken from the page.
      onPointerCancel={guard.noteOwnMove}
      onWheel={guard.noteOwnMove}
    >
      <div
        {...scrollerProps}
        onScroll={() => {
          guard.noteProgress()
          scrollerProps.onScroll()
        }}
        onPointerDownCapture={guard.onPointerDownCapture}
        onClickCapture={guard.onClickCapture}
        className="flex snap-x snap-mandatory overflow-x-auto overscroll-x-contain scrollbar-none pb-px"
        style={{ gap: PAGE_GAP_PX }}
      >
        {views.map((view, index) => (
          <DevicePage
            key={view.uuid}
            view={view}
            live={Math.abs(index - settled) <= 1}
            active={index === settled}
            // Nobody sees the numbers roll beside the screen, and each digit is a layer then.
            motion={motion && index === settled}
          />
        ))}
        {trailing && (
          <Page isCurrent={settled === views.length} isFar={settled < views.length - 1}>
            {trailing.content}
          </Page>
        )}
      </div>
      {names.length > 1 && (
        <PageDots
          role="tablist"
          aria-label={t("nav.devices")}
          names={names}
          current={current}
          onSelect={select}
          countdown={autoplay}
          className="-mb-2"
        />
      )}
    </section>
  )
}

interface PageProps {
  isCurrent: boolean
  /** Out of sight: every page that is painted makes every answer later. */
  isFar: boolean
  children: ReactNode
}

function Page({ isCurrent, isFar, children }: PageProps) {
  return (
    <div
      inert={!isCurrent}
      className={cn(
        "ov2-page w-full shrink-0 contain-layout contain-style snap-center snap-always",
        // On the card, not on the page: hundreds of empty pages would each become a layer.
        "*:transition-[scale,opacity] *:duration-300 *:ease-calm",
        // A card without any scale would have to be laid out again whenever it gets one.
        isCurrent ? "*:scale-100" : "*:scale-[0.955] *:opacity-55",
        isFar && "invisible",
      )}
    >
      {children}
    </div>
  )
}

interface DevicePageProps {
  view: DeviceView
  live: boolean
  active: boolean
  motion: boolean
}

/**
 * A tenant may have hundreds of devices: a card is drawn when somebody first comes near it, and
 * follows its device only while somebody is.
 */
const DevicePage = memo(
  function DevicePage(card: DevicePageProps) {
    const [wasNear, setWasNear] = useState(card.live)
    if (card.live && !wasNear) setWasNear(true)
    return (
      <Page isCurrent={card.active} isFar={!card.live}>
        {wasNear && <OverviewDeviceCard {...card} />}
      </Page>
    )
  },
  (before, after) =>
    before.live === after.live &&
    before.active === after.active &&
    before.motion === after.motion &&
    (before.view === after.view || !after.live),
)
