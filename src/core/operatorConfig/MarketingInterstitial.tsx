import { X } from "lucide-react"
import { Dialog } from "radix-ui"
import { useEffect, useEffectEvent, useState } from "react"
import { Button, useFocusReturn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { CampaignContent } from "./model/defaults"

const TICK_MS = 50

interface MarketingInterstitialProps {
  content: CampaignContent
  durationSeconds: number
  onDismiss(): void
}

export function MarketingInterstitial({
  content,
  durationSeconds,
  onDismiss,
}: MarketingInterstitialProps) {
  const { t } = useTranslation()
  const remaining = useCountdown(durationSeconds, onDismiss)
  const focusReturn = useFocusReturn()

  return (
    <Dialog.Root open onOpenChange={onDismiss}>
      <Dialog.Portal>
        <Dialog.Content
          {...focusReturn}
          data-testid="marketing-interstitial"
          aria-describedby={undefined}
          className="fixed inset-0 z-dialog flex flex-col items-center justify-center gap-5 bg-black/75 p-5"
          onClick={(event) => event.target === event.currentTarget && onDismiss()}
        >
          <article className="relative flex w-full max-w-sm flex-col gap-4 rounded-2xl border bg-card p-6 text-card-foreground">
            <Dialog.Close asChild>
              <Button
                variant="ghost"
                size="icon"
                className="absolute top-2 right-2 rounded-full"
                aria-label={t("marketing.close", "Close")}
              >
                <X aria-hidden />
              </Button>
            </Dialog.Close>
            {content.imageUrl && (
              <img
                src={content.imageUrl}
                alt=""
                className="mt-8 max-h-48 rounded-lg object-cover"
              />
            )}
            <Dialog.Title className="pr-10 text-title font-semibold">{content.title}</Dialog.Title>
            <p className="text-muted-foreground">{content.body}</p>
            {content.ctaUrl ? (
              <Button asChild>
                <a href={content.ctaUrl} target="_blank" rel="noopener noreferrer">
                  {content.ctaText}
                </a>
              </Button>
            ) : (
              <Button onClick={onDismiss}>{content.ctaText}</Button>
            )}
          </article>
          <div className="h-1 w-full max-w-sm overflow-hidden rounded-full bg-white/20">
            <div className="h-full bg-white" style={{ width: `${remaining}%` }} />
          </div>
          <p className="pointer-events-none text-sm text-white/80">
            {t("marketing.tap_to_continue", "Tap to continue")}
          </p>
        </Dialog.Content>
      </Dialog.Portal>
    </Dialog.Root>
  )
}

/** Counts from 100 percent down to 0, then ends once. */
function useCountdown(seconds: number, onEnd: () => void): number {
  const [remaining, setRemaining] = useState(100)
  const end = useEffectEvent(onEnd)

  useEffect(() => {
    const step = 100 / ((seconds * 1000) / TICK_MS)
    let left = 100
    const timer = setInterval(() => {
      left -= step
      setRemaining(Math.max(0, left))
      if (left > 0) return
      clearInterval(timer)
      end()
    }, TICK_MS)
    return () => clearInterval(timer)
  }, [seconds])

  return remaining
}
