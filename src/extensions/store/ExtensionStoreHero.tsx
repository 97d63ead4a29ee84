import { useEffect, useState } from "react"
import { Button, cn } from "@/core/ui"
import { LiveBadge } from "@/extensions/cards"
import type { ExtensionRecord } from "@/extensions/catalogue"
import { ExtensionHeroPreview } from "@/extensions/previews"
import { useTranslation } from "@/i18n"

const SLIDE_MS = 7000

type ExtensionStoreHeroProps = {
  extensions: readonly ExtensionRecord[]
  onExplore: (slug: string) => void
}

export function ExtensionStoreHero({ extensions, onExplore }: ExtensionStoreHeroProps) {
  const { t } = useTranslation()
  const [hovered, setHovered] = useState(false)
  const [index, setIndex] = useState(0)
  const count = extensions.length

  useEffect(() => {
    if (count < 2 || hovered) return
    const timer = setInterval(() => setIndex((shown) => (shown + 1) % count), SLIDE_MS)
    return () => clearInterval(timer)
  }, [count, hovered])

  // The list may have become shorter than the slide that was shown.
  const shown = extensions[index] ?? extensions[0]
  if (!shown) return null
  const explore = () => onExplore(shown.slug)

  return (
    <section
      data-testid="store-hero"
      onPointerEnter={() => setHovered(true)}
      onPointerLeave={() => setHovered(false)}
      className="relative flex min-h-[340px] flex-col justify-end overflow-hidden rounded-2xl bg-[#123b29] text-white sm:min-h-[420px]"
    >
      {extensions.map(({ slug }) => (
        <ExtensionHeroPreview key={slug} slug={slug} active={slug === shown.slug} />
      ))}
      <div className="absolute inset-0 bg-linear-to-r from-black/80 via-black/55 to-black/10" />
      <div className="relative space-y-4 p-6 sm:p-8">
        <LiveBadge>{t("extensions.live_preview")}</LiveBadge>
        <h2 className="text-[38px] leading-tight font-bold text-balance">{shown.name}</h2>
        <p className="line-clamp-2 max-w-2xl">{shown.description}</p>
        <div className="flex flex-wrap gap-3">
          <Button onClick={explore} className="bg-white text-black hover:bg-white/85">
            {t("extensions.explore")}
          </Button>
          <Button
            variant="outline"
            onClick={explore}
            className="border-white/60 hover:bg-white/15 hover:text-white"
          >
            {t("extensions.try_demo")}
          </Button>
        </div>
        <div className="flex flex-wrap items-center gap-2 text-xs">
          <span className="rounded-full bg-white/15 px-3 py-1">{t("extensions.stat_users")}</span>
          <span className="rounded-full bg-white/15 px-3 py-1">{t("extensions.stat_uptime")}</span>
          {count > 1 && (
            <div className="ml-auto flex gap-3">
              {extensions.map(({ slug }, slide) => (
                <button
                  key={slug}
                  type="button"
                  aria-label={`Slide ${slide + 1}`}
                  aria-current={slug === shown.slug}
                  onClick={() => setIndex(slide)}
                  className={cn(
                    "touch-target h-2 rounded-full transition-all",
                    slug === shown.slug ? "w-6 bg-white" : "w-2 bg-white/50",
                  )}
                />
              ))}
            </div>
          )}
        </div>
      </div>
    </section>
  )
}
