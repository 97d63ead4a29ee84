import type { MicroStages } from "@/provisioning/registration"
import { LeaveQuestion } from "./LeaveQuestion"
import { ProvisioningStagesView } from "./ProvisioningStagesView"
import { useProvisioningFlow } from "./useProvisioningFlow"

interface RegistrationStepProps {
  deviceMac: string
  pairingCode: string
  stages: Partial<MicroStages>
  onStagesChange: (stages: MicroStages) => void
  onSuccess: (deviceId: string) => void
  onSetUpAgain: () => void
}

export function RegistrationStep({ stages, onSetUpAgain, ...flow }: RegistrationStepProps) {
  const { flowStatus, runAgain } = useProvisioningFlow(flow)
  const isLost = flowStatus === "lost"
  return (
    <>
      <ProvisioningStagesView
        stages={stages}
        flowStatus={isLost ? "error" : flowStatus}
        onRetry={isLost ? onSetUpAgain : runAgain}
      />
      <LeaveQuestion isUnclaimed={!isLost && stages.claim?.status !== "success"} />
    </>
  )
}
