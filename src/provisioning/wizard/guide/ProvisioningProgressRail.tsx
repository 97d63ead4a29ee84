import { cn } from "@/core/ui"
import type { FrameStep, GuideStatus } from "../model/guidance"

const STEPS = [1, 2, 3, 4] as const

export function ProvisioningProgressRail(props: { currentStep: FrameStep; status: GuideStatus }) {
  const { currentStep, status } = props
  const color = status === "error" ? "var(--danger)" : "var(--leaf)"
  const filled = (currentStep - 1) / 3
  return (
    <div aria-hidden="true" style={{ "--rail": color } as object} className="px-1">
      <div className="provisioning-rail">
        <div className="provisioning-rail-fill" style={{ width: `${filled * 100}%` }}>
          {filled > 0 && filled < 1 && <i />}
        </div>
        {STEPS.map((step) => (
          <span
            key={step}
            style={{ left: `${((step - 1) / 3) * 100}%` }}
            data-state={
              step < currentStep ? "completed" : step > currentStep ? "pending" : `now ${status}`
            }
          />
        ))}
      </div>
      <div className="mt-2 hidden justify-between text-[10px] text-muted-foreground sm:flex">
        {STEPS.map((step) => (
          <span key={step} className={cn(step === currentStep && "font-bold text-foreground")}>
            {step === currentStep && status === "running" ? "●●●" : step}
          </span>
        ))}
      </div>
    </div>
  )
}
