import { ChevronLeft, ChevronRight } from "lucide-react"
import { type KeyboardEvent, type MouseEvent, useState } from "react"
import { Button, cn, Dialog, DialogContent, DialogTitle } from "@/core/ui"
import { useTranslation } from "@/i18n"

export function ScreenshotGallery({ screenshots }: { screenshots: readonly string[] }) {
  const [main, setMain] = useState(0)
  const [enlarged, setEnlarged] = useState<number | null>(null)
  if (screenshots.length === 0) return null
  return (
    <section className="space-y-3">
      <button
        type="button"
        data-testid="gallery-main"
        onClick={() => setEnlarged(main)}
        className="block w-full overflow-hidden rounded-2xl border bg-muted"
      >
        <img
          src={screenshots[main]}
          alt={`Screenshot ${main + 1}`}
          className="max-h-80 w-full object-cover"
        />
      </button>
      {screenshots.length > 1 && (
        <div className="flex gap-2 overflow-x-auto p-0.5">
          {screenshots.map((address, index) => (
            <button
              key={address}
              type="button"
              onClick={() => setMain(index)}
              className={cn(
                "h-16 w-24 shrink-0 overflow-hidden rounded-md border-2",
                index === main ? "border-emerald-500" : "border-transparent",
              )}
            >
              <img
                src={address}
                alt={`Thumbnail ${index + 1}`}
                className="size-full object-cover"
              />
            </button>
          ))}
        </div>
      )}
      {enlarged !== null && (
        <Lightbox
          screenshots={screenshots}
          index={enlarged}
          onMove={setEnlarged}
          onClose={() => setEnlarged(null)}
        />
      )}
    </section>
  )
}

type LightboxProps = {
  screenshots: readonly string[]
  index: number
  onMove: (index: number) => void
  onClose: () => void
}

function Lightbox({ screenshots, index, onMove, onClose }: LightboxProps) {
  const { t } = useTranslation()
  const count = screenshots.length
  const move = (step: number) => onMove((index + step + count) % count)
  const onKeyDown = ({ key }: KeyboardEvent) => {
    if (key === "ArrowLeft") move(-1)
    if (key === "ArrowRight") move(1)
  }
  const onBackdrop = ({ target, currentTarget }: MouseEvent) => {
    if (target === currentTarget) onClose()
  }
  return (
    <Dialog open onOpenChange={onClose}>
      <DialogContent
        data-testid="screenshot-lightbox"
        aria-describedby={undefined}
        onKeyDown={onKeyDown}
        onClick={onBackdrop}
        className="inset-0 flex max-h-none max-w-none translate-none items-center justify-center rounded-none border-0 bg-black/90 text-white sm:rounded-none"
      >
        <DialogTitle className="sr-only">Screenshot</DialogTitle>
        <img
          src={screenshots[index]}
          alt="Screenshot"
          className="max-h-[90dvh] max-w-[90vw] object-contain"
        />
        {count > 1 && (
          <>
            <Step
              label={t("tags.prev")}
              className="left-2"
              Icon={ChevronLeft}
              onClick={() => move(-1)}
            />
            <Step
              label={t("tags.next")}
              className="right-2"
              Icon={ChevronRight}
              onClick={() => move(1)}
            />
          </>
        )}
      </DialogContent>
    </Dialog>
  )
}

type StepProps = {
  label: string
  Icon: typeof ChevronLeft
  className: string
  onClick: () => void
}

function Step({ label, Icon, className, onClick }: StepProps) {
  return (
    <Button
      variant="ghost"
      size="icon"
      aria-label={label}
      onClick={onClick}
      className={cn("absolute top-1/2 -translate-y-1/2 bg-black/60 hover:bg-black", className)}
    >
      <Icon aria-hidden="true" className="size-6" />
    </Button>
  )
}
