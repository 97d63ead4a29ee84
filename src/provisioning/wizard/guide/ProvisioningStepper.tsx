import { Check } from "lucide-react"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"

interface ProvisioningStepperProps {
  currentStep: number
  steps: { id: number; label: string }[]
}

export function ProvisioningStepper({ currentStep, steps }: ProvisioningStepperProps) {
  const { t } = useTranslation()
  return (
    <nav aria-label={t("provisioning.stepper_progress_aria")}>
      <ol className="grid grid-cols-4 gap-2">
        {steps.map(({ id, label }) => {
          const isDone = id < currentStep
          const isActive = id === currentStep
          return (
            <li
              key={id}
              aria-current={isActive ? "step" : undefined}
              className="flex flex-col items-center gap-1.5 text-center text-xs"
            >
              <span
                className={cn(
                  "flex size-7 items-center justify-center rounded-full border font-semibold",
                  isDone && "border-transparent bg-accent text-accent-foreground",
                  isActive && "border-transparent bg-primary text-primary-foreground",
                  !isDone && !isActive && "text-muted-foreground",
                )}
              >
                {isDone ? <Check className="size-4" aria-hidden="true" /> : id}
              </span>
              <span
                className={cn(
                  "max-[23.75rem]:sr-only",
                  isActive ? "font-semibold" : "text-muted-foreground",
                )}
              >
                {label}
              </span>
            </li>
          )
        })}
      </ol>
    </nav>
  )
}
