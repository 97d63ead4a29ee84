import type { ReactNode } from "react"
import { cn, keyboardScroll } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { GateDialog, GateTitle } from "./GateDialog"

/** The languages in which the legal texts exist. */
const LANGUAGES = ["es", "en", "it"]

interface LegalDialogProps {
  /** What the text is called; the product's name follows. */
  title: string
  text: string
  "data-testid"?: string
  /** What can be done about it, at the end. */
  children: ReactNode
}

/** Shows a legal text, which changes its language together with the whole interface. */
export function LegalDialog({ title, text, children, ...rest }: LegalDialogProps) {
  const { i18n } = useTranslation()
  const own = i18n.language?.slice(0, 2) ?? ""
  const language = LANGUAGES.includes(own) ? own : "en"
  return (
    <GateDialog className="max-w-lg" {...rest}>
      <div className="flex flex-wrap items-center justify-between gap-3">
        <GateTitle>{title} — Caldrimo</GateTitle>
        <div className="flex rounded-lg bg-muted p-1">
          {LANGUAGES.map((code) => (
            <button
              key={code}
              type="button"
              aria-pressed={code === language}
              onClick={() => void i18n.changeLanguage(code)}
              className={cn(
                "touch-target rounded-md px-2.5 py-1 text-xs font-semibold text-muted-foreground uppercase",
                code === language && "bg-card text-foreground shadow-xs dark:bg-input/60",
              )}
            >
              {code}
            </button>
          ))}
        </div>
      </div>
      <section
        aria-label={title}
        ref={keyboardScroll}
        className="h-72 max-h-[50dvh] overflow-y-auto rounded-lg border bg-background p-card text-[0.8125rem] leading-relaxed wrap-anywhere whitespace-pre-line"
      >
        {text}
      </section>
      {children}
    </GateDialog>
  )
}
