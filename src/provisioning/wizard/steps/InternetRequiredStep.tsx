import { ArrowRight, CircleCheck, CircleX, Globe } from "lucide-react"
import { useEffect, useEffectEvent, useState } from "react"
import { logger } from "@/core/log"
import { Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { AbandonDialog } from "./LeaveQuestion"
import { StepButtons } from "./StepButtons"
import { useInternetCheck } from "./useInternetCheck"

const AUTO_ADVANCE_MS = 1500

type InternetRequiredStepProps = { onContinue: () => void; onBack: () => void }

/** The phone must leave the controller's network before the service can be asked. */
export function InternetRequiredStep({ onContinue, onBack }: InternetRequiredStepProps) {
  const { t } = useTranslation()
  const hasInternet = useInternetCheck()
  // Only the first check holds the buttons: without a network each takes many seconds.
  const isChecking = hasInternet === null
  const [isGoingBack, setIsGoingBack] = useState(false)
  const advance = useEffectEvent(onContinue)

  useEffect(() => {
    if (!hasInternet || isGoingBack) return
    logger.debug("[InternetRequired] Internet detected — auto-advancing in", AUTO_ADVANCE_MS, "ms")
    const timer = setTimeout(() => {
      logger.debug("[InternetRequired] Auto-advancing to provisioning step")
      advance()
    }, AUTO_ADVANCE_MS)
    return () => clearTimeout(timer)
  }, [hasInternet, isGoingBack])

  return (
    <div className="space-y-4">
      <div className="flex flex-col items-center gap-2 text-center">
        <Globe className="size-9 text-leaf" aria-hidden="true" />
        <h3 className="text-title font-semibold">{t("provisioning.internet_required.title")}</h3>
        <p className="text-balance">{t("provisioning.internet_required.subtitle")}</p>
        <p className="text-sm text-balance text-muted-foreground">
          {t("provisioning.internet_required.why_body")}
        </p>
      </div>
      <InternetStatus hasInternet={hasInternet} />
      <StepButtons
        back={{ run: () => setIsGoingBack(true), disabled: isChecking }}
        next={{
          label: t("provisioning.internet_required.continue"),
          icon: ArrowRight,
          run: onContinue,
          busy: isChecking && t("provisioning.internet_required.checking"),
          title: t("provisioning.internet_required.continue_hint"),
        }}
      />
      {hasInternet === false && (
        <p className="text-sm">{t("provisioning.internet_required.check_pending")}</p>
      )}
      <p className="text-xs text-muted-foreground">
        {t("provisioning.internet_required.steps_back_explainer")}
      </p>
      <AbandonDialog open={isGoingBack} onStay={() => setIsGoingBack(false)} onLeave={onBack} />
    </div>
  )
}

function InternetStatus({ hasInternet }: { hasInternet: boolean | null }) {
  const { t } = useTranslation()
  const kind = hasInternet === null ? "checking" : hasInternet ? "connected" : "disconnected"
  return (
    <div role="status" className="flex min-h-16 items-center gap-3 rounded-xl border p-3 text-sm">
      {kind === "checking" && <Spinner />}
      {kind === "connected" && (
        <CircleCheck className="size-5 shrink-0 text-leaf" aria-hidden="true" />
      )}
      {kind === "disconnected" && (
        <CircleX className="size-5 shrink-0 text-danger" aria-hidden="true" />
      )}
      <div>
        <p className="font-medium">{t(`provisioning.internet_required.status_${kind}`)}</p>
        {kind === "connected" && <p>{t("provisioning.internet_required.auto_advancing")}</p>}
        {kind === "disconnected" && (
          <p>{t("provisioning.internet_required.disconnected_message")}</p>
        )}
      </div>
    </div>
  )
}
