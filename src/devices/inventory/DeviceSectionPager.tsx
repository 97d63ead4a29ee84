import { Children, type ReactNode, useRef, useState } from "react"
import { cn, pageAt } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { useMotionAllowed } from "@/live/views"

interface DeviceSectionPagerProps {
  /** One child for each page. */
  children: ReactNode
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

export function DeviceSectionPager({ children, label }: DeviceSectionPagerProps) {
  const { t } = useTranslation()
  const motion = useMotionAllowed()
  const strip = useRef<HTMLElement>(null)
  const [current, setCurrent] = useState(0)
  const pages = Children.toArray(children)

  function goTo(index: number): void {
    strip.current?.children[index]?.scrollIntoView({
      behavior: motion ? "smooth" : "auto",
      inline: "start",
      block: "nearest",
    })
    setCurrent(index)
  }

  return (
    <>
      <section
        ref={strip}
        aria-label={label}
        data-testid="device-section-row"
        data-device-grid-row=""
        onScroll={({ currentTarget: row }) =>
          setCurrent(pageAt(row.scrollLeft, pageStep(row), pages.length))
        }
        className="-m-1 flex snap-x snap-mandatory gap-4 overflow-x-auto overscroll-x-contain scrollbar-none p-1"
      >
        {pages.map((page, index) => (
          <div
            // biome-ignore lint/suspicious/noArrayIndexKey: a page is its place in the strip
            key={index}
            data-device-grid-page=""
            className="flex w-full max-w-[420px] shrink-0 snap-start scroll-ml-1 flex-col gap-4"
          >
            {isDrawn(index, current) && page}
          </div>
        ))}
      </section>
      {pages.length > 1 && (
        // biome-ignore lint/a11y/useSemanticElements: dots are no form fields
        <div
          role="group"
          aria-label={label}
          data-device-grid-pagination=""
          className="flex overflow-x-auto scrollbar-none"
        >
          {pages.map((_, index) => (
            <button
              // biome-ignore lint/suspicious/noArrayIndexKey: a dot is its place in the row
              key={index}
              type="button"
              data-testid="device-section-page"
              aria-label={t("overview.v2.page_dot", { n: index + 1, total: pages.length })}
              aria-current={index === current ? "page" : undefined}
              onClick={() => goTo(index)}
              className="flex size-11 shrink-0 items-center justify-center"
            >
              <span
                className={cn(
                  "h-2 rounded-full transition-all duration-200",
                  index === current ? "w-6 bg-foreground" : "w-2 bg-muted-foreground/50",
                )}
              />
            </button>
          ))}
        </div>
      )}
    </>
  )
}
