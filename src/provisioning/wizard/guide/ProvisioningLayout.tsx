import { Info } from "lucide-react"
import { type ReactNode, useState } from "react"
import { Button, Card } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { frameStatusFor, frameStepOf, type GuideInput } from "../model/guidance"
import { ProvisioningHelpSheet } from "./ProvisioningHelp"
import { ProvisioningNarrative } from "./ProvisioningNarrative"
import { ProvisioningProgressRail } from "./ProvisioningProgressRail"
import { ProvisioningStepper } from "./ProvisioningStepper"
import "./guide.css"

interface ProvisioningLayoutProps extends Omit<GuideInput, "step"> {
  /** The wizard's own step, 1 to 5. */
  currentStep: number
  title: string
  children: ReactNode
}

export function ProvisioningLayout(props: ProvisioningLayoutProps) {
  const { currentStep, title, children, ...work } = props
  const { t } = useTranslation()
  const [helpOpen, setHelpOpen] = useState(false)
  const guide = { ...work, step: frameStepOf(currentStep) }
  const steps = (["select", "connect", "configure", "provision"] as const).map((name, index) => ({
    id: index + 1,
    label: t(`provisioning.layout.steps.${name}`),
  }))

  return (
    <div className="mx-auto flex w-full max-w-2xl flex-col gap-5 p-card sm:p-6">
      <ProvisioningProgressRail currentStep={guide.step} status={frameStatusFor(guide)} />
      <header className="flex items-center justify-between gap-4">
        <div>
          <p className="text-label text-muted-foreground">{t("provisioning.layout.eyebrow")}</p>
          <h1 className="text-title font-semibold">{title}</h1>
        </div>
        <Button
          variant="outline"
          size="icon"
          className="size-11 rounded-full"
          aria-label={t("provisioning.help.aria")}
          data-testid="prov-help-trigger"
          onClick={() => setHelpOpen(true)}
        >
          <Info aria-hidden="true" />
        </Button>
      </header>
      <ProvisioningStepper currentStep={guide.step} steps={steps} />
      <Card className="space-y-5 p-card sm:p-6">
        <ProvisioningNarrative {...guide} />
        {children}
      </Card>
      <Button variant="link" className="self-center" onClick={() => setHelpOpen(true)}>
        {t("provisioning.layout.help")}
      </Button>
      <ProvisioningHelpSheet open={helpOpen} step={currentStep} onOpenChange={setHelpOpen} />
    </div>
  )
}
