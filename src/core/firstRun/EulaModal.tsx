import { useState } from "react"
import { Button, cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { EULA_LANGUAGES, getEulaText } from "./eulaTexts"
import { GateDialog, GateTitle } from "./GateDialog"
import { EULA_VERSION, useFirstRunStore } from "./store"

export function EulaModal() {
  const { i18n } = useTranslation()
  const acceptEula = useFirstRunStore((record) => record.acceptEula)
  const [read, setRead] = useState(false)
  const language = (i18n.language ?? "en").slice(0, 2)
  const eula = getEulaText(language)

  return (
    <GateDialog className="max-w-lg">
      <div className="flex flex-wrap items-center justify-between gap-3">
        <GateTitle>{eula.title} — Caldrimo</GateTitle>
        <div className="flex rounded-lg bg-muted p-1">
          {EULA_LANGUAGES.map(({ code, label }) => (
            <button
              key={code}
              type="button"
              aria-pressed={code === language}
              onClick={() => void i18n.changeLanguage(code)}
              className={cn(
                "touch-target rounded-md px-2.5 py-1 text-xs font-semibold text-muted-foreground",
                code === language && "bg-card text-foreground shadow-xs dark:bg-input/60",
              )}
            >
              {label}
            </button>
          ))}
        </div>
      </div>
      <section
        aria-label={eula.title}
        // biome-ignore lint/a11y/noNoninteractiveTabindex: keyboards scroll the text only when it takes the focus.
        tabIndex={0}
        className="h-72 overflow-y-auto rounded-lg border bg-background p-4 text-[13px] leading-relaxed whitespace-pre-line"
      >
        {eula.text}
      </section>
      <label className="flex min-h-11 cursor-pointer items-center gap-3 text-sm">
        <input
          type="checkbox"
          checked={read}
          onChange={(event) => setRead(event.target.checked)}
          className="size-5 shrink-0 accent-primary"
        />
        {eula.checkboxLabel}
      </label>
      <Button size="lg" disabled={!read} onClick={() => acceptEula(EULA_VERSION)}>
        {eula.button}
      </Button>
    </GateDialog>
  )
}
