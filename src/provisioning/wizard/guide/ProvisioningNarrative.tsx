import { BookOpen, Lightbulb, Zap } from "lucide-react"
import { Badge, cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { type GuideInput, NARRATIVE_KEYS, narrativeStatusFor } from "../model/guidance"
import { useGuideMode } from "./useGuideMode"
import { useTypewriter } from "./useTypewriter"

const TITLE_COLOR = { idle: "", running: "", success: "text-leaf", error: "text-danger" }

export function ProvisioningNarrative(input: GuideInput) {
  const { t } = useTranslation()
  const { mode, toggle } = useGuideMode()
  const status = narrativeStatusFor(input)
  const keys = NARRATIVE_KEYS[input.step][status]
  const guided = mode === "guided"
  const [titleText, subtitleText] = [t(keys.title), t(keys.subtitle)]
  const title = useTypewriter({ text: titleText, enabled: guided })
  const subtitle = useTypewriter({ text: title.isComplete ? subtitleText : "", enabled: guided })
  const ToggleIcon = guided ? Zap : BookOpen

  return (
    <section className="space-y-2 border-b pb-4">
      <div className="flex flex-wrap items-center gap-2">
        <span className="text-label text-muted-foreground">
          {t("provisioning.narrative.label")}
        </span>
        <Badge variant="outline">{t(`provisioning.narrative.mode.${mode}`)}</Badge>
        <button
          type="button"
          onClick={toggle}
          className="touch-target ml-auto inline-flex items-center gap-1 text-xs text-muted-foreground hover:text-foreground"
        >
          <ToggleIcon className="size-3.5" aria-hidden="true" />
          {t(`provisioning.narrative.toggle.${guided ? "fast" : "guided"}`)}
        </button>
      </div>
      <h2 className={cn("text-title font-semibold", TITLE_COLOR[status])}>
        <Typed text={titleText} shown={guided ? title.displayedText : titleText} caret />
      </h2>
      {guided && (
        <>
          <p className="text-sm text-muted-foreground">
            <Typed text={subtitleText} shown={subtitle.displayedText} />
          </p>
          {keys.hint && (
            <p className="flex gap-2 text-sm text-muted-foreground">
              <Lightbulb className="mt-0.5 size-4 shrink-0 text-warn" aria-hidden="true" />
              {t(keys.hint)}
            </p>
          )}
        </>
      )}
    </section>
  )
}

/** Takes the whole text's room from the start, and is read out whole. */
function Typed({ text, shown, caret }: { text: string; shown: string; caret?: boolean }) {
  return (
    <>
      <span className="sr-only">{text}</span>
      <span aria-hidden="true">
        {shown}
        {caret && shown.length < text.length && <i className="provisioning-caret" />}
        <span className="invisible">{text.slice(shown.length)}</span>
      </span>
    </>
  )
}
