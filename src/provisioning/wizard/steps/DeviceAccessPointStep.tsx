import { ArrowDown, ArrowRight, Info, Wifi } from "lucide-react"
import type { ReactNode } from "react"
import { toast } from "sonner"
import { logger } from "@/core/log"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { getDeviceHealth } from "@/provisioning/accessPoint"
import { useLeaveSignal } from "../useLeaveSignal"
import { StepButtons } from "./StepButtons"

interface DeviceAccessPointStepProps {
  ssidPrefix: string
  isChecking: boolean
  setChecking: (checking: boolean) => void
  setError: (error: boolean) => void
  onReached: (mac: string | undefined) => void
  onBack: () => void
}

export function DeviceAccessPointStep(props: DeviceAccessPointStepProps) {
  const { ssidPrefix, isChecking, setChecking, setError, onReached, onBack } = props
  const { t } = useTranslation()
  const leaveSignal = useLeaveSignal()

  async function check() {
    const signal = leaveSignal()
    setChecking(true)
    setError(false)
    try {
      const { mac } = await getDeviceHealth({ signal })
      if (signal.aborted) return
      if (mac) toast.success(t("provisioning.ap_step.toasts.verified"))
      onReached(mac)
    } catch (error) {
      if (signal.aborted) return
      logger.error("AP Check Error:", error)
      toast.error(t("provisioning.ap_step.toasts.not_found"))
      setError(true)
    } finally {
      setChecking(false)
    }
  }

  return (
    <div className="space-y-4">
      <p className="flex gap-2.5 rounded-lg bg-accent px-3 py-2.5 text-sm text-accent-foreground">
        <Info className="mt-0.5 size-4 shrink-0" aria-hidden="true" />
        {t("provisioning.ap_step.why_body")}
      </p>
      <ol className="space-y-3">
        <Instruction
          n={1}
          title={t("provisioning.ap_step.step_1_title")}
          text={t("provisioning.ap_step.step_1_desc")}
        />
        <Instruction
          n={2}
          current
          title={t("provisioning.ap_step.step_2_title")}
          text={t("provisioning.ap_step.step_2_desc")}
        >
          <span className="mt-2 inline-flex max-w-full items-center gap-1.5 rounded-full border bg-background px-2.5 py-1.5 text-[0.8125rem] font-semibold tracking-tight">
            <Wifi className="size-3.5 shrink-0 text-leaf" aria-hidden="true" />
            <span className="min-w-0 break-all">{`${ssidPrefix}_XXXXXX`}</span>
          </span>
        </Instruction>
        <Instruction
          n={3}
          title={t("provisioning.ap_step.step_3_title")}
          text={t("provisioning.ap_step.step_3_desc")}
        />
      </ol>
      <p className="flex items-center justify-center gap-2 text-sm text-muted-foreground">
        <ArrowDown className="size-4" aria-hidden="true" />
        {t("provisioning.ap_step.step_3_hint_below")}
      </p>
      <StepButtons
        back={{ run: onBack, disabled: isChecking }}
        next={{
          label: t("provisioning.ap_step.check_connection"),
          icon: ArrowRight,
          run: () => void check(),
          busy: isChecking && t("provisioning.ap_step.verifying"),
        }}
      />
    </div>
  )
}

type InstructionProps = {
  n: number
  title: string
  text: string
  current?: boolean
  children?: ReactNode
}

function Instruction({ n, title, text, current, children }: InstructionProps) {
  return (
    <li
      aria-current={current ? "step" : undefined}
      className={cn("flex gap-3 rounded-xl border p-3", current && "border-ring bg-accent/40")}
    >
      <span
        aria-hidden="true"
        className={cn(
          "flex size-7 shrink-0 items-center justify-center rounded-full text-sm font-semibold",
          current ? "bg-primary text-primary-foreground" : "bg-muted text-muted-foreground",
        )}
      >
        {n}
      </span>
      <div className="min-w-0">
        <p className="font-medium">{title}</p>
        <p className="text-sm text-muted-foreground">{text}</p>
        {children}
      </div>
    </li>
  )
}
