import type { ReactNode } from "react"
import { cn } from "../cn"
import { Dialog, DialogDescription, DialogTitle, DialogTrigger } from "./Dialog"
import { SheetContent } from "./Sheet"

export type InfoSection = { label: string; content: ReactNode }

type InfoSheetProps = {
  title: string
  subtitle?: string
  sections: InfoSection[]
  ariaLabel?: string
  testId?: string
  triggerClassName?: string
}

const infoButtonLook = [
  "touch-target inline-flex size-7 shrink-0 items-center justify-center rounded-md border",
  "border-amber-600/40 text-amber-700 transition-colors hover:bg-amber-500/10",
  "dark:border-amber-400/40 dark:text-amber-400",
]

/** Every information sheet reads alike, whichever button opens it. */
export const infoSheetLook = {
  sheet: "max-h-[75dvh] bg-card/90 backdrop-blur-xl",
  title: "font-bold",
  label: "text-[0.6875rem] font-semibold tracking-widest text-accent-foreground uppercase",
  text: "mt-1 text-[0.8125rem] leading-relaxed",
}

export function InfoSheet(props: InfoSheetProps) {
  const { title, subtitle, sections, ariaLabel, testId, triggerClassName } = props
  return (
    <Dialog>
      <DialogTrigger
        aria-label={ariaLabel ?? title}
        data-testid={testId ?? "info-sheet-trigger"}
        className={cn(infoButtonLook, triggerClassName)}
      >
        <InfoGlyph />
      </DialogTrigger>
      <SheetContent
        data-testid="info-sheet-content"
        {...(subtitle ? {} : { "aria-describedby": undefined })}
        className={infoSheetLook.sheet}
      >
        <header className="pr-8">
          <DialogTitle className={infoSheetLook.title}>{title}</DialogTitle>
          {subtitle && <DialogDescription className="mt-1.5">{subtitle}</DialogDescription>}
        </header>
        {sections.map((section) => (
          <section key={section.label} data-testid="info-sheet-section">
            <h3 className={infoSheetLook.label}>{section.label}</h3>
            <div className={infoSheetLook.text}>{section.content}</div>
          </section>
        ))}
      </SheetContent>
    </Dialog>
  )
}

export function InfoGlyph() {
  return (
    <svg viewBox="0 0 20 20" width="16" height="16" fill="none" aria-hidden="true">
      <rect
        x="2.25"
        y="2.25"
        width="15.5"
        height="15.5"
        rx="4.5"
        stroke="currentColor"
        strokeWidth="1.5"
      />
      <path d="M10 8.15v5.2" stroke="currentColor" strokeWidth="1.6" strokeLinecap="round" />
      <circle cx="10" cy="5.55" r="1.05" fill="currentColor" />
    </svg>
  )
}
