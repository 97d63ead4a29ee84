import { useTranslation } from "@/i18n"
import { cn } from "../cn"
import { Dialog, DialogDescription, DialogTitle, DialogTrigger } from "../surfaces/Dialog"
import { InfoGlyph, type InfoSection, infoSheetLook } from "../surfaces/InfoSheet"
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
      <SheetContent
        className={cn("velkor-info-sheet", infoSheetLook.sheet)}
        data-theme={dark ? "dark" : "light"}
      >
        <header className="velkor-info-sheet-head pr-8">
          <DialogTitle className={cn("velkor-info-popover-title", infoSheetLook.title)}>
            {title}
          </DialogTitle>
          <DialogDescription className="velkor-info-popover-subtitle mt-1.5">
            {t("velkor_fan.info.quick_reference", "Quick reference")}
          </DialogDescription>
        </header>
        <div className="velkor-info-sheet-body space-y-4">
          {sections.map((section) => (
            <section key={section.label} className="velkor-info-popover-section">
              <h3 className={cn("velkor-info-popover-label", infoSheetLook.label)}>
                {section.label}
              </h3>
              <div className={cn("velkor-info-popover-text", infoSheetLook.text)}>
                {section.content}
              </div>
            </section>
          ))}
        </div>
      </SheetContent>
    </Dialog>
  )
}
