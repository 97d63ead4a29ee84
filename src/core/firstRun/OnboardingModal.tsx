import { LifeBuoy, Radio, Zap } from "lucide-react"
import { useState } from "react"
import { Button, cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { GateDialog, GateTitle } from "./GateDialog"
import { useFirstRunStore } from "./store"

const ONBOARDING_STEPS = [
  { icon: Zap, titleKey: "onboarding.step1_title", descKey: "onboarding.step1_desc" },
  { icon: Radio, titleKey: "onboarding.step2_title", descKey: "onboarding.step2_desc" },
  { icon: LifeBuoy, titleKey: "onboarding.step3_title", descKey: "onboarding.step3_desc" },
] as const

export function OnboardingModal({ onClose }: { onClose: () => void }) {
  const { t } = useTranslation()
  const markOnboardingDone = useFirstRunStore((record) => record.markOnboardingDone)
  const [index, setIndex] = useState(0)
  const step = ONBOARDING_STEPS[index]!
  const last = index === ONBOARDING_STEPS.length - 1

  const advance = () => {
    if (!last) return setIndex(index + 1)
    markOnboardingDone()
    onClose()
  }

  return (
    <GateDialog>
      <div className="flex gap-2" aria-hidden="true">
        {ONBOARDING_STEPS.map(({ titleKey }, bar) => (
          <span
            key={titleKey}
            className={cn(
              "h-1 flex-1 rounded-full transition-colors duration-300 ease-calm",
              bar <= index ? "bg-leaf" : "bg-secondary",
            )}
          />
        ))}
      </div>
      <div
        aria-live="polite"
        className="flex min-h-52 flex-col items-center justify-center text-center"
      >
        <span className="mb-5 flex size-20 items-center justify-center rounded-full bg-accent text-accent-foreground">
          <step.icon className="size-10" strokeWidth={1.6} aria-hidden="true" />
        </span>
        <GateTitle>{t(step.titleKey)}</GateTitle>
        <p className="mt-2 text-sm leading-relaxed text-pretty wrap-anywhere text-muted-foreground">
          {t(step.descKey)}
        </p>
      </div>
      <div className="flex flex-wrap gap-3">
        {index > 0 && (
          <Button
            variant="outline"
            size="lg"
            className="flex-1"
            onClick={() => setIndex(index - 1)}
          >
            {t("welcome.onboarding_prev", "Anterior")}
          </Button>
        )}
        <Button size="lg" className="flex-1" onClick={advance}>
          {last
            ? t("welcome.onboarding_start", "Empezar")
            : t("welcome.onboarding_next", "Siguiente")}
        </Button>
      </div>
    </GateDialog>
  )
}
