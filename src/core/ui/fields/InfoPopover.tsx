import { useTranslation } from "@/i18n"
import { cn } from "../cn"
import { Dialog, DialogDescription, DialogTitle, DialogTrigger } from "../surfaces/Dialog"
import { InfoGlyph, type InfoSection } from "../surfaces/InfoSheet"
import { SheetContent } from "../surfaces/Sheet"
import { useIsDarkMode } from "../useIsDarkMode"

type InfoPopoverProps = { title: string; sections: InfoSection[] }

export function InfoPopover({ title, sections }: InfoPopoverProps) {
  const { t } = useTranslation()
  const dark = useIsDarkMode()
  return (
    <Dialog>
      <DialogTrigger
        // Quieter than other information buttons: a tab of the controller has one on each card.
        className={cn(
          "velkor-info-button touch-target inline-flex size-7 shrink-0 items-center justify-center",
          "rounded-md text-muted-foreground transition-colors hover:bg-accent hover:text-foreground",
        )}
        aria-label={t("velkor_fan.info.aria_label", "About {{title}}", { title })}
      >
        <InfoGlyph />
      </DialogTrigger>
      <SheetContent className="velkor-info-sheet" data-theme={dark ? "dark" : "light"}>
        <header className="velkor-info-sheet-head pr-8">
          <DialogTitle className="velkor-info-popover-title text-base">{title}</DialogTitle>
          <DialogDescription className="velkor-info-popover-subtitle mt-1.5">
            {t("velkor_fan.info.quick_reference", "Quick reference")}
          </DialogDescription>
        </header>
        <div className="velkor-info-sheet-body space-y-4">
          {sections.map((section) => (
            <section key={section.label} className="velkor-info-popover-section">
              <h3 className="velkor-info-popover-label text-label text-accent-foreground">
                {section.label}
              </h3>
              <div className="velkor-info-popover-text mt-1 text-sm leading-relaxed">
                {section.content}
              </div>
            </section>
          ))}
        </div>
      </SheetContent>
    </Dialog>
  )
}
