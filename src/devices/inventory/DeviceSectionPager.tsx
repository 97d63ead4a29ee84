import { type ReactNode, useCallback, useEffect, useRef, useState } from "react"
import { PageDots, pageAt, usePageNames } from "@/core/ui"
import { useMotionAllowed } from "@/live/views"

interface DeviceSectionPagerProps {
  pageCount: number
  /** The page with a card that scrolls itself into sight, or -1. */
  wantedPage: number
  /** Asked only for the pages that are drawn. */
  children: (page: number) => ReactNode
  label: string
}

const PAGE_WIDTH = 420

/** Only pages near the current one are drawn: a tenant may have hundreds of devices. */
function isDrawn(page: number, current: number): boolean {
  const shown = Math.ceil(window.innerWidth / PAGE_WIDTH)
  return page >= current - 1 && page <= current + shown
}

function pageStep(strip: HTMLElement): number {
  const [first, second] = strip.children as unknown as [HTMLElement?, HTMLElement?]
  if (!first) return 0
  return second ? second.offsetLeft - first.offsetLeft : first.offsetWidth
}

export function DeviceSectionPager(props: DeviceSectionPagerProps) {
  const { pageCount, wantedPage, children, label } = props
  const motion = useMotionAllowed()
  const strip = useRef<HTMLElement>(null)
  const [current, setCurrent] = useState(0)
  const [scrolls, setScrolls] = useState(false)
  const names = usePageNames(pageCount)
  // A card that isn't drawn couldn't scroll.
  if (wantedPage >= 0 && !isDrawn(wantedPage, current)) setCurrent(wantedPage)

  // biome-ignore lint/correctness/useExhaustiveDependencies: another page widens what the strip holds
  useEffect(() => {
    const row = strip.current
    if (!row) return
    const observer = new ResizeObserver(() => setScrolls(row.scrollWidth > row.clientWidth + 1))
    observer.observe(row)
    return () => observer.disconnect()
  }, [pageCount])

  const goTo = useCallback(
    (index: number) => {
      const row = strip.current
      // Only the strip moves: bringing a tall page into view would take the dots out of it.
      row?.scrollTo({ left: index * pageStep(row), behavior: motion ? "smooth" : "auto" })
      setCurrent(index)
    },
    [motion],
  )

  return (
    <>
      <section
        ref={strip}
        aria-label={label}
        data-testid="device-section-row"
        data-device-grid-row=""
        onScroll={({ currentTarget: row }) =>
          setCurrent(pageAt(row.scrollLeft, pageStep(row), pageCount))
        }
        className="-m-1 flex snap-x snap-mandatory gap-4 overflow-x-auto overscroll-x-contain scrollbar-none p-1"
      >
        {names.map((_, index) => (
          <div
            // biome-ignore lint/suspicious/noArrayIndexKey: a page is its place in the strip
            key={index}
            data-device-grid-page=""
            className="flex w-full max-w-[420px] shrink-0 snap-start scroll-ml-1 flex-col gap-4"
          >
            {isDrawn(index, current) && children(index)}
          </div>
        ))}
      </section>
      {scrolls && (
        <PageDots
          role="group"
          aria-label={label}
          names={names}
          current={current}
          onSelect={goTo}
          dotTestId="device-section-page"
          data-device-grid-pagination=""
          className="justify-start"
        />
      )}
    </>
  )
}
