import { CircleCheck, CircleX, RotateCw } from "lucide-react"
import { Button, cn, Spinner } from "@/core/ui"
import { type TextKey, useTranslation } from "@/i18n"
import {
  type FlowStatus,
  type MicroStage,
  type MicroStages,
  PENDING_STAGES,
  STAGES,
  type StageId,
} from "@/provisioning/registration"

const PROVISIONING_STAGE_LABEL_KEYS: Record<StageId, TextKey> = {
  waitReboot: "provisioning.flow.stage_wait_reboot",
  waitProvision: "provisioning.flow.stage_wait_provision",
  claim: "provisioning.flow.stage_claim",
  verify: "provisioning.flow.stage_verify",
}

interface ProvisioningStagesViewProps {
  stages: Partial<MicroStages>
  flowStatus: Exclude<FlowStatus, "lost">
  onRetry: () => void
}

export function ProvisioningStagesView(props: ProvisioningStagesViewProps) {
  const { stages, flowStatus, onRetry } = props
  const { t } = useTranslation()
  return (
    <div className="space-y-5">
      <header
        data-status={flowStatus}
        aria-live="polite"
        className="flex flex-col items-center gap-3 text-center"
      >
        {flowStatus === "running" && <Radar />}
        {flowStatus === "success" && (
          <CircleCheck className="size-16 text-leaf" strokeWidth={1.5} aria-hidden="true" />
        )}
        {flowStatus === "error" && (
          <CircleX className="size-16 text-danger" strokeWidth={1.5} aria-hidden="true" />
        )}
        <div>
          <h3 className="text-title font-semibold">{t(`provisioning.flow.${flowStatus}`)}</h3>
          {flowStatus === "running" && (
            <p className="text-sm text-muted-foreground">{t("provisioning.flow.running_desc")}</p>
          )}
        </div>
      </header>
      <ul className="space-y-1">
        {STAGES.map((id) => {
          const { status, message } = stages[id] ?? PENDING_STAGES[id]
          return (
            <li key={id} data-stage={id} data-status={status} className="flex gap-3 py-2">
              <StageIcon status={status} />
              <div className="min-w-0">
                <p className={cn("font-medium", status === "pending" && "text-muted-foreground")}>
                  {t(PROVISIONING_STAGE_LABEL_KEYS[id])}
                </p>
                {message && (
                  <p
                    role={status === "error" ? "alert" : undefined}
                    className={cn(
                      "text-sm break-words",
                      status === "error" ? "text-danger" : "text-muted-foreground",
                    )}
                  >
                    {message}
                  </p>
                )}
              </div>
            </li>
          )
        })}
      </ul>
      {flowStatus === "error" && (
        <Button className="w-full" onClick={onRetry}>
          <RotateCw aria-hidden="true" />
          {t("provisioning.flow.retry")}
        </Button>
      )}
    </div>
  )
}

function StageIcon({ status }: { status: MicroStage["status"] }) {
  const place = "mt-0.5 size-5 shrink-0"
  if (status === "success")
    return <CircleCheck className={cn(place, "text-leaf")} aria-hidden="true" />
  if (status === "error") return <CircleX className={cn(place, "text-danger")} aria-hidden="true" />
  if (status === "running") return <Spinner className={place} />
  return (
    <span aria-hidden="true" className={cn(place, "flex items-center justify-center")}>
      <span className="size-2 rounded-full bg-input" />
    </span>
  )
}

function Radar() {
  return (
    <div aria-hidden="true" className="provisioning-radar">
      <span />
      <span />
      <span />
      <i />
    </div>
  )
}
